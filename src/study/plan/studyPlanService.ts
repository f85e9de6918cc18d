import { clock } from '#/core/clock';
import { type DayText, daysBetween } from '#/core/days';
import { clamp } from '#/core/numbers';
import { subjectById } from '#/core/subjects';
import { evaluateActivities } from './planEvidence';
import type {
  AdmissionPlan,
  DailyActivity,
  DailyPlan,
  DailyPlanInput,
  PlannedStrategy,
  PlanSettings,
  WeakTopic,
} from './studyPlan';

export const STUDY_PLAN_RULES = {
  minMinuteGoal: 5,
  maxMinuteGoal: 180,
  minQuestionGoal: 5,
  maxQuestionGoal: 100,
  maxPrioritySubjects: 3,
} as const;

export const MIN_SESSION_MINUTES = 5;

export class StudyPlanService {
  normalizeSettings(settings: PlanSettings): PlanSettings {
    return normalizedSettings(settings);
  }

  /** The daily goals that suit a strategy. */
  applyAdmissionStrategy(strategy: PlannedStrategy, settings: PlanSettings): PlanSettings {
    const prioritySubjectIds = strategy.prioritySubjects
      .filter(({ priority }) => priority === 'high' || priority === 'medium')
      .sort((a, b) => b.opportunityScore - a.opportunityScore)
      .map(({ subjectId }) => subjectId);
    const minuteGoal = Math.ceil(strategy.weeklyMinutes / (strategy.mode === 'intensive' ? 6 : 4));
    return normalizedSettings({
      minuteGoal,
      questionGoal: Math.max(settings.questionGoal, Math.round(minuteGoal / 2)),
      prioritySubjectIds: prioritySubjectIds.length > 0 ? prioritySubjectIds : settings.prioritySubjectIds,
    });
  }

  /** A week of practice sessions. */
  createAdmissionPlan({
    strategy,
    targetCareerNames,
    appliedAt = clock.nowIso(),
  }: {
    strategy: PlannedStrategy;
    targetCareerNames: readonly string[];
    appliedAt?: string;
  }): AdmissionPlan {
    const id = `admission:${appliedAt}`;
    return {
      id,
      appliedAt,
      strategyGeneratedAt: strategy.generatedAt,
      strategyVersion: strategy.strategyVersion,
      mode: strategy.mode,
      weeklyMinutes: strategy.weeklyMinutes,
      targetCareerIds: [...strategy.targetCareerIds],
      targetCareerNames: [...targetCareerNames],
      reasons: [...strategy.reasons],
      activities: strategy.recommendedWeeklyDistribution.flatMap(({ subjectId, minutes, sessions, topics }) => {
        const count = Math.max(1, sessions);
        const estimatedMinutes = Math.max(MIN_SESSION_MINUTES, Math.round(minutes / count));
        return Array.from({ length: count }, (_, index) => ({
          id: `${id}:${subjectId}:${index + 1}`,
          subjectId,
          topic: topics[index % topics.length],
          estimatedMinutes,
          targetQuestions: questionsWithin(estimatedMinutes / 2),
          sessionNumber: index + 1,
        }));
      }),
    };
  }

  createDailyPlan(input: DailyPlanInput): DailyPlan {
    const { date, evidence, weakTopic, carriedActivities = [], excludedActivityIds = [] } = input;
    const settings = normalizedSettings(input.settings);
    const planned = [
      ...carriedActivities.filter((activity) => activity.date === date),
      ...makeSuggestedActivities(date, settings, weakTopic),
    ].filter(
      ({ id }, index, all) =>
        !excludedActivityIds.includes(id) && all.findIndex((activity) => activity.id === id) === index,
    );
    const evaluated = evaluateActivities(planned, evidence);
    const sumOf = (value: (activity: DailyActivity, progress: number) => number) =>
      evaluated.reduce((sum, { activity, progress }) => sum + value(activity, progress), 0);
    return {
      date,
      settings,
      studiedMinutes: evidence.studiedMinutes,
      answeredQuestions: evidence.answeredQuestions,
      completedActivities: evaluated.filter(({ activity }) => activity.status === 'completed').length,
      totalActivities: evaluated.length,
      completionPercentage:
        evaluated.length === 0 ? 0 : Math.round((sumOf((_, done) => done) / evaluated.length) * 100),
      estimatedMinutesLeft: Math.round(sumOf(({ estimatedMinutes }, done) => estimatedMinutes * (1 - done))),
      activities: evaluated.map(({ activity }) => activity),
    };
  }

  reschedulePending(plan: DailyPlan, date: DayText): { sourceActivityIds: string[]; activities: DailyActivity[] } {
    const pending = plan.activities.filter(({ status }) => status === 'pending');
    return {
      sourceActivityIds: pending.map(({ id }) => id),
      activities: pending.map((activity) => ({
        ...activity,
        id: `${activity.id}:moved:${date}`,
        date,
        status: 'pending',
        rescheduledFrom: plan.date,
      })),
    };
  }
}

const questionsWithin = (count: number) =>
  clamp(Math.round(count), STUDY_PLAN_RULES.minQuestionGoal, STUDY_PLAN_RULES.maxQuestionGoal);

const normalizedSettings = ({ minuteGoal, questionGoal, prioritySubjectIds = [] }: PlanSettings): PlanSettings => ({
  minuteGoal: clamp(Math.round(minuteGoal), STUDY_PLAN_RULES.minMinuteGoal, STUDY_PLAN_RULES.maxMinuteGoal),
  questionGoal: questionsWithin(questionGoal),
  prioritySubjectIds: [...new Set(prioritySubjectIds)].slice(0, STUDY_PLAN_RULES.maxPrioritySubjects),
});

/** The priority subjects take turns from day to day. The review is about the weak topic, if there is one. */
function makeSuggestedActivities(date: DayText, settings: PlanSettings, weakTopic?: WeakTopic): DailyActivity[] {
  const { minuteGoal, questionGoal, prioritySubjectIds } = settings;
  const day = daysBetween('1970-01-01', date);
  const subjectOfDay = (number: number) => prioritySubjectIds[number % prioritySubjectIds.length] ?? 'm1';
  const primary = subjectById(subjectOfDay(day));
  const review = subjectById(weakTopic?.subjectId ?? subjectOfDay(day + 1));
  const minutes = (share: number) => Math.max(MIN_SESSION_MINUTES, Math.ceil(share * minuteGoal));
  const practiceQuestions = Math.max(1, Math.ceil(0.5 * questionGoal));
  const reviewQuestions = Math.max(1, Math.floor(0.25 * questionGoal));
  return [
    {
      id: `${date}:priority:${primary.id}`,
      date,
      kind: 'priority-practice',
      title: `Practicar ${primary.name}`,
      description: 'Sesión enfocada en tu asignatura prioritaria.',
      subjectId: primary.id,
      estimatedMinutes: minutes(0.45),
      targetQuestions: practiceQuestions,
      status: 'pending',
    },
    {
      id: `${date}:review:${review.id}:${weakTopic?.topic ?? 'errores'}`,
      date,
      kind: 'error-review',
      title: weakTopic ? `Reforzar ${weakTopic.topic}` : 'Revisar preguntas falladas',
      description: weakTopic
        ? `${review.name} necesita un refuerzo breve.`
        : `Repasa tus errores recientes en ${review.name}.`,
      subjectId: review.id,
      topic: weakTopic?.topic,
      estimatedMinutes: minutes(0.3),
      targetQuestions: reviewQuestions,
      status: 'pending',
    },
    {
      id: `${date}:mini-exam`,
      date,
      kind: 'mini-exam',
      title: 'Mini simulacro',
      description: 'Cierra el plan comprobando lo aprendido.',
      estimatedMinutes: minutes(0.25),
      targetQuestions: Math.max(1, questionGoal - practiceQuestions - reviewQuestions),
      status: 'pending',
    },
  ];
}

export const studyPlanService = new StudyPlanService();
