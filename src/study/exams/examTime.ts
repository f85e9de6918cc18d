import { clamp } from '#/core/numbers';
import type { ExamSessionRecord } from './examSessionReducer';

/** Minutes before the end at which the student is warned. */
const WARNINGS = [10, 5] as const;
export type WarningMinutes = (typeof WARNINGS)[number];

/** An exam that is no longer than that begins without an alert. */
export const warningsOf = (durationMinutes: number) => WARNINGS.filter((minutes) => minutes < durationMinutes);

type Timing = Pick<ExamSessionRecord, 'endsAt' | 'durationMinutes'>;

/** A clock that was set back gives no more time than the exam has. */
export const remainingSeconds = ({ endsAt, durationMinutes }: Timing, now: number) =>
  clamp(Math.ceil((Date.parse(endsAt) - now) / 1000), 0, durationMinutes * 60);

/** Nobody is warned of an end that has passed. */
export function dueWarnings(exam: Timing & Pick<ExamSessionRecord, 'shownWarnings'>, now: number): WarningMinutes[] {
  const seconds = remainingSeconds(exam, now);
  return warningsOf(exam.durationMinutes).filter(
    (minutes) => seconds > 0 && seconds < minutes * 60 && !exam.shownWarnings.includes(minutes),
  );
}
