import type { ExamSessionRecord } from './examSessionReducer';

/** Minutes before the end at which the student is warned. */
const WARNINGS = [10, 5] as const;
export type WarningMinutes = (typeof WARNINGS)[number];

export const remainingSeconds = (endsAt: string, now: number) =>
  Math.max(0, Math.ceil((Date.parse(endsAt) - now) / 1000));

/** Nobody is warned of an end that has passed. */
export function dueWarnings(
  { endsAt, shownWarnings }: Pick<ExamSessionRecord, 'endsAt' | 'shownWarnings'>,
  now: number,
): WarningMinutes[] {
  const seconds = remainingSeconds(endsAt, now);
  return WARNINGS.filter((minutes) => seconds > 0 && seconds < minutes * 60 && !shownWarnings.includes(minutes));
}
