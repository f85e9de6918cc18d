import { useMemo } from 'react';
import { useShallow } from 'zustand/shallow';
import { useHasLoaded } from '#/core/useHasLoaded';
import { useLocalDay } from '#/core/useLocalDay';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { buildProgressDashboard, type ProgressSnapshot } from '#/study/progress/progressDashboard';
import type { ProgressPeriod } from '#/study/progress/progressPeriod';
import { useStreak } from '#/study/progress/useStreak';
import { useStudyStore } from '#/study/record/studyStore';
import { useWhileFocused } from '#/ui/useWhileFocused';

const stores = [useStudyStore, usePracticeSessionStore, useExamSessionStore];

/** Don't show its figures while `isLoading`. */
export function useProgressDashboard(period: ProgressPeriod) {
  const day = useLocalDay();
  const isLoading = !useHasLoaded(stores);
  const kept = useShallow((snapshot: ProgressSnapshot) => snapshot);
  const snapshot = useWhileFocused(
    kept({
      answers: useStudyStore((state) => state.answers),
      examResults: useExamSessionStore((state) => state.results),
      sessions: usePracticeSessionStore((state) => state.sessions),
      completions: usePracticeSessionStore((state) => state.completions),
    }),
  );
  const dashboard = useMemo(() => buildProgressDashboard(snapshot, period, day), [snapshot, period, day]);
  const streak = useWhileFocused(useStreak().streak);
  return { dashboard, streak, isLoading };
}
