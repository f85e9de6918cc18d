import { clamp } from '#/core/numbers';
import type { PracticeSettings } from './practiceSession';

const MINUTES_A_QUESTION = 2;
const MOST_QUESTIONS = 100;

type CountPreset = PracticeSettings['countPreset'];

/** What choosing a number of questions changes; "custom" keeps the number until another one is typed. */
export const chosenCount = (countPreset: CountPreset): Partial<PracticeSettings> =>
  countPreset === 'custom' ? { countPreset } : { countPreset, ...lasting(countPreset) };

/** What typing a number of questions changes, whatever else was typed with it. */
export function typedCount(text: string): Partial<PracticeSettings> {
  const typed = Number(text.replace(/\D/g, ''));
  return { countPreset: 'custom', ...lasting(Number.isFinite(typed) ? clamp(typed, 1, MOST_QUESTIONS) : 1) };
}

const lasting = (questionCount: number) => ({ questionCount, durationMinutes: MINUTES_A_QUESTION * questionCount });
