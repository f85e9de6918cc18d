import type { DailyActivity, PlanEvidence } from './studyPlan';

interface EvaluatedActivity {
  activity: DailyActivity;
  /** From 0 to 1. */
  progress: number;
}

/** An answer counts for one activity only, so those that accept the fewest answers come first. */
const EVALUATION_ORDER = { 'error-review': 0, 'priority-practice': 1, 'mini-exam': 2 };

/** How much of each activity a day's answers and exams complete, in the given order. */
export function evaluateActivities(activities: readonly DailyActivity[], evidence: PlanEvidence): EvaluatedActivity[] {
  const left: Record<string, number> = { ...evidence.answeredByTopic, ...evidence.answeredBySubject };
  let examsLeft = evidence.completedExams;
  const take = (key: string, count: number) => {
    const found = left[key] ?? 0;
    left[key] = Math.max(0, found - count);
    return found;
  };

  const answersFor = ({ kind, subjectId, topic, targetQuestions }: DailyActivity) => {
    if (kind === 'mini-exam') {
      const hasExam = examsLeft > 0;
      examsLeft = Math.max(0, examsLeft - 1);
      return hasExam ? targetQuestions : 0;
    }
    if (!subjectId) return 0;
    if (!topic) return take(subjectId, targetQuestions);
    const answered = take(`${subjectId}:${topic}`, targetQuestions);
    take(subjectId, Math.min(answered, targetQuestions));
    return answered;
  };

  const progress = new Map<DailyActivity, number>();
  for (const activity of [...activities].sort((a, b) => EVALUATION_ORDER[a.kind] - EVALUATION_ORDER[b.kind])) {
    const isDone = activity.status === 'completed' || evidence.completedActivityIds?.includes(activity.id);
    const answered = answersFor(activity);
    progress.set(activity, isDone ? 1 : Math.min(1, answered / Math.max(1, activity.targetQuestions)));
  }
  return activities.map((activity) => {
    const done = progress.get(activity) ?? 0;
    return { activity: done === 1 ? { ...activity, status: 'completed' } : activity, progress: done };
  });
}
