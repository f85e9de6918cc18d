/** Works each answer out once, for as long as the object that it is about exists. */
export function memoize<Subject extends object, Answer>(work: (subject: Subject) => Answer) {
  const answers = new WeakMap<Subject, { answer: Answer }>();
  return (subject: Subject): Answer => {
    const known = answers.get(subject) ?? { answer: work(subject) };
    answers.set(subject, known);
    return known.answer;
  };
}
