import type { ExamResultRecord } from './scoring';

/** Of a whole exam or of one of its subjects. */
type Counts = Pick<ExamResultRecord['rawScore'], 'correct' | 'incorrect' | 'total'>;

/** Out of fewer, each single answer would move an estimate by a hundred points or more. */
const FEWEST_QUESTIONS = 10;

export const isHalfAnswered = ({ correct, incorrect, total }: Counts) =>
  total > 0 && (correct + incorrect) * 2 >= total;

/** Whether a result says what the student can do. A short exam, or one left unanswered, says little. */
export const measures = (counts: Counts) => counts.total >= FEWEST_QUESTIONS && isHalfAnswered(counts);

const byWhole = (test: (counts: Counts) => boolean) => (results: readonly ExamResultRecord[]) =>
  results.filter(({ rawScore }) => test(rawScore));
export const measuring = byWhole(measures);
export const halfAnswered = byWhole(isHalfAnswered);

/** What so many answers lack to give an estimate, as students read it; null when they are enough. */
export function missingAnswers(given: number): string | null {
  const missing = FEWEST_QUESTIONS - given;
  if (missing <= 0) return null;
  return missing === 1 ? 'Falta 1 respuesta' : `Faltan ${missing} respuestas`;
}
