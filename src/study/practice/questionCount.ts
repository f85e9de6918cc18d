import { clamp } from '#/core/numbers';
import type { PracticeSettings } from './practiceSession';

const MINUTES_A_QUESTION = 2;
const MAX_QUESTIONS = 100;

type CountPreset = PracticeSettings['countPreset'];

/** The settings to change when a number of questions is chosen. "custom" keeps the number until one is typed. */
export const settingsForCount = (countPreset: CountPreset): Partial<PracticeSettings> =>
  countPreset === 'custom' ? { countPreset } : { countPreset, ...countWithDuration(countPreset) };

/** The settings to change when a number of questions is typed. Ignores everything but digits. */
export function settingsForTypedCount(text: string): Partial<PracticeSettings> {
  const typed = Number(text.replace(/\D/g, ''));
  return { countPreset: 'custom', ...countWithDuration(Number.isFinite(typed) ? clamp(typed, 1, MAX_QUESTIONS) : 1) };
}

const countWithDuration = (questionCount: number) => ({
  questionCount,
  durationMinutes: MINUTES_A_QUESTION * questionCount,
});
