/** Computes the answer for each object once, and forgets it together with the object. */
export function memoize<Subject extends object, Answer>(compute: (subject: Subject) => Answer) {
  const answers = new WeakMap<Subject, { answer: Answer }>();
  return (subject: Subject): Answer => {
    const known = answers.get(subject) ?? { answer: compute(subject) };
    answers.set(subject, known);
    return known.answer;
  };
}
