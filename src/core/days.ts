/** `2026-03-01`. Which day it names, UTC or local, is said by the function that made it. */
export type DayText = string;

export const DAY_MS = 86_400_000;

/** The UTC day of an ISO time: what streaks and the study history count in. */
export const utcDayOf = (isoTime: string): DayText => isoTime.slice(0, 10);

/** The day on the student's own calendar: what plans and reminders count in. */
export function localDayOf(date: Date): DayText {
  const two = (value: number) => String(value).padStart(2, '0');
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
}

/** Moves a day text by whole days, whatever the length of the days between. */
export const addDays = (day: DayText, days: number): DayText =>
  new Date(Date.parse(`${day}T00:00:00.000Z`) + days * DAY_MS).toISOString().slice(0, 10);

/** Whole days from one day text to another; negative when the second is earlier. */
export const daysBetween = (from: DayText, to: DayText): number =>
  Math.round((Date.parse(`${to}T00:00:00.000Z`) - Date.parse(`${from}T00:00:00.000Z`)) / DAY_MS);

/** When a day of the student's own calendar begins. */
export const startOfLocalDay = (day: DayText): Date => new Date(`${day}T00:00:00`);

/** Midnight at which the student's next day begins; days of 23 and 25 hours included. */
export const nextLocalMidnight = (date: Date): Date =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1);

const MONTHS = ['ene', 'feb', 'mar', 'abr', 'may', 'jun', 'jul', 'ago', 'sept', 'oct', 'nov', 'dic'];

/** The student's own calendar day, as it is written in Chile. The system's formats take 100 ms at their first use. */
export function formatDayAndMonth(isoTime: string): string {
  const date = new Date(isoTime);
  return `${date.getDate()} ${MONTHS[date.getMonth()]}`;
}
export const formatDay = (isoTime: string) => `${formatDayAndMonth(isoTime)} ${new Date(isoTime).getFullYear()}`;

/** By the device's clock: 09:05. */
export function formatTime(isoTime: string): string {
  const time = new Date(isoTime);
  return [time.getHours(), time.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
}
