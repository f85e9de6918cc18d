import { addDays } from '#/core/days';
import { keepLast } from '#/core/keepLast';
import { useHasLoaded } from '#/core/useHasLoaded';
import { useLocalDay } from '#/core/useLocalDay';
import { useMotivationStore } from '../achievements/motivationStore';
import { useExamSessionStore } from '../exams/examSessionStore';
import { usePracticeSessionStore } from '../practice/practiceSessionStore';
import type { Question } from '../questions/questionSchema';
import { useQuestions } from '../questions/useQuestions';
import { useStudyStore } from '../record/studyStore';
import { dailyPlanOf } from './dailyPlan';
import type { DailyPlan } from './studyPlan';
import { studyPlanService } from './studyPlanService';

const stores = [useStudyStore, usePracticeSessionStore, useExamSessionStore, useMotivationStore];
const noQuestions: readonly Question[] = [];

let shown: DailyPlan | undefined;
/** The same plan as long as it says the same: most changes of a running practice don't touch it. */
const planOf = keepLast((sources: Parameters<typeof dailyPlanOf>[0]) => {
  const plan = dailyPlanOf(sources);
  if (JSON.stringify(plan) !== JSON.stringify(shown)) shown = plan;
  return shown as DailyPlan;
});

/** Today's plan. While `isLoading`, it doesn't know yet all that the student has done. */
export function useDailyStudyPlan() {
  const day = useLocalDay();
  const hasLoaded = useHasLoaded(stores);
  const { data: questions = noQuestions, isLoading } = useQuestions();
  const answers = useStudyStore((state) => state.answers);
  const practiceSessions = usePracticeSessionStore((state) => state.sessions);
  const examSessions = useExamSessionStore((state) => state.sessions);
  const examResults = useExamSessionStore((state) => state.results);
  const planSettings = useMotivationStore((state) => state.planSettings);
  const carriedActivities = useMotivationStore((state) => state.carriedActivities);
  const rescheduledActivityIds = useMotivationStore((state) => state.rescheduledActivityIds);
  const plan = planOf({
    day,
    questions,
    answers,
    practiceSessions,
    examSessions,
    examResults,
    planSettings,
    carriedActivities,
    rescheduledActivityIds,
  });
  return { plan, isLoading: isLoading || !hasLoaded };
}

/** Moves what is still to be done to the next day, and tells how much that was. */
export function reschedulePending(plan: DailyPlan): number {
  const { sourceActivityIds, activities } = studyPlanService.reschedulePending(plan, addDays(plan.date, 1));
  useMotivationStore.getState().rescheduleActivities(sourceActivityIds, activities);
  return activities.length;
}
