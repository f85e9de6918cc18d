import type { ExamResultRecord } from './scoring';

/** Of a whole exam or of one of its subjects. */
type Counts = Pick<ExamResultRecord['rawScore'], 'correct' | 'incorrect' | 'total'>;

const FEWEST_QUESTIONS = 10;

export const isHalfAnswered = ({ correct, incorrect, total }: Counts) =>
  total > 0 && (correct + incorrect) * 2 >= total;

/** Whether a result says what the student can do. A short exam, or one left unanswered, says little. */
export const measures = (counts: Counts) => counts.total >= FEWEST_QUESTIONS && isHalfAnswered(counts);

const byWhole = (test: (counts: Counts) => boolean) => (results: readonly ExamResultRecord[]) =>
  results.filter(({ rawScore }) => test(rawScore));
export const measuring = byWhole(measures);
export const halfAnswered = byWhole(isHalfAnswered);
