/** A day such as `2026-03-01`, in UTC or in local time: see the function that returns it. */
export type DayText = string;

export const DAY_MS = 86_400_000;

/** The UTC day of an ISO time. Streaks and the study history count these days. */
export const utcDayOf = (isoTime: string): DayText => isoTime.slice(0, 10);

/** The day on the student's own calendar. Plans and reminders count these days. */
export function localDayOf(date: Date): DayText {
  const two = (value: number) => String(value).padStart(2, '0');
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

/** Moves a day by whole days. Works in UTC, where every day has 24 hours. */
export const addDays = (day: DayText, days: number): DayText =>
  new Date(Date.parse(`${day}T00:00:00.000Z`) + days * DAY_MS).toISOString().slice(0, 10);

/** Whole days from one day to another; negative if the second is earlier. */
export const daysBetween = (from: DayText, to: DayText): number =>
  Math.round((Date.parse(`${to}T00:00:00.000Z`) - Date.parse(`${from}T00:00:00.000Z`)) / DAY_MS);

/** When a day begins on the student's own calendar: in Chile not always at midnight. */
export const startOfLocalDay = (day: DayText): Date => new Date(`${day}T00:00:00`);

const MONTHS = ['ene', 'feb', 'mar', 'abr', 'may', 'jun', 'jul', 'ago', 'sept', 'oct', 'nov', 'dic'];

/** `1 mar`, on the student's own calendar. Without `Intl`, whose first use takes 100 ms. */
export function formatDayAndMonth(isoTime: string): string {
  const date = new Date(isoTime);
  return `${date.getDate()} ${MONTHS[date.getMonth()]}`;
}
export const formatDay = (isoTime: string) => `${formatDayAndMonth(isoTime)} ${new Date(isoTime).getFullYear()}`;

/** `09:05`, by the device's clock. */
export function formatTime(isoTime: string): string {
  const time = new Date(isoTime);
  return [time.getHours(), time.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
}
