import { useShallow } from 'zustand/shallow';
import type { DayText } from '#/core/days';
import { keepLast } from '#/core/keepLast';
import { useUtcDay } from '#/core/useLocalDay';
import { completionsOf } from '../practice/practiceSession';
import { usePracticeSessionStore } from '../practice/practiceSessionStore';
import { useStudyStore } from '../record/studyStore';
import { currentStreakFromActivity, type StreakSources } from './currentStreak';

/** Computed once for all components that show it. */
const streakOf = keepLast(({ day, ...sources }: StreakSources & { day: DayText }) =>
  currentStreakFromActivity(sources, day),
);

/** The student's streak, the same wherever it is shown. For today, unless another UTC day is given. */
export function useStreak(day?: DayText) {
  const today = useUtcDay();
  return streakOf({
    day: day ?? today,
    answers: useStudyStore((state) => state.answers),
    bestStreak: useStudyStore((state) => state.bestStreak),
    streakProtectedDates: useStudyStore((state) => state.streakProtectedDates),
    completions: usePracticeSessionStore(useShallow(completionsOf)),
  });
}
