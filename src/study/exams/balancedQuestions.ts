import type { Question } from '../questions/questionSchema';

/** The first of each list, then the second of each; one that runs out is passed over. */
export function takingTurns<Item>(lists: readonly (readonly Item[])[]): Item[] {
  const rounds = Math.max(0, ...lists.map(({ length }) => length));
  return Array.from({ length: rounds }, (_, round) => lists.flatMap((list) => list.slice(round, round + 1))).flat();
}

/**
 * The subjects take turns, each with its questions in their order; one that runs out is passed over. Nothing is left to
 * chance: the same bank gives the same exam.
 */
export function selectBalancedQuestionIds(
  questions: readonly Pick<Question, 'id' | 'subjectId'>[],
  subjectIds: readonly Question['subjectId'][],
  count: number,
): string[] {
  const bySubject = subjectIds.map((subject) => questions.filter(({ subjectId }) => subjectId === subject));
  return takingTurns(bySubject)
    .slice(0, count)
    .map(({ id }) => id);
}
