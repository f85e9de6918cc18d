import { latestBy } from '#/core/order';
import { subjectIds } from '#/core/subjects';
import { measures, measuring } from './measurement';
import { type ExamResultRecord, evolutionOf } from './scoring';

type Results = readonly ExamResultRecord[];

/** Which subjects an exam was about, in the order of the catalogue. */
export const subjectsOf = ({ subjectScores }: ExamResultRecord) =>
  subjectIds.filter((id) => subjectScores.some(({ subjectId }) => subjectId === id));

/** The same for exams that can be compared: M1 and Competencia Lectora say nothing about each other. */
export const testOf = (result: ExamResultRecord) => `of ${subjectsOf(result)}`;

/** What an exam is compared with: the latest one before it of the same subjects, if both measure. */
export function previousOf(result: ExamResultRecord, results: Results): ExamResultRecord | undefined {
  if (!measures(result.rawScore)) return undefined;
  const earlier = measuring(results).filter(
    (other) => testOf(other) === testOf(result) && other.calculatedAt < result.calculatedAt,
  );
  return latestBy(earlier, ({ calculatedAt }) => calculatedAt);
}

/** The change to be shown with a result. Where there is nothing to compare it with, its label is empty. */
export function evolutionAmong(results: Results, result: ExamResultRecord): ExamResultRecord['evolution'] {
  const previous = previousOf(result, results);
  const isFirst = results.every(({ calculatedAt }) => calculatedAt >= result.calculatedAt);
  if (previous || isFirst) return evolutionOf(result.estimatedScore, previous?.estimatedScore);
  return { delta: 0, label: '' };
}
