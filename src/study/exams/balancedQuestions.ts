import type { Question } from '../questions/questionSchema';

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
  const rounds = Math.max(0, ...bySubject.map(({ length }) => length));
  return Array.from({ length: rounds }, (_, round) => bySubject.flatMap((own) => own[round]?.id ?? []))
    .flat()
    .slice(0, count);
}
