import { z } from 'zod';
import type { DayText } from '#/core/days';
import type { SubjectId } from '#/core/subjects';
import { subjectIdSchema } from '../questions/questionSchema';

export const planSettingsSchema = z.object({
  minuteGoal: z.number(),
  questionGoal: z.number(),
  prioritySubjectIds: z.array(subjectIdSchema),
});
export type PlanSettings = z.infer<typeof planSettingsSchema>;

const plannedStudySchema = z.object({
  id: z.string(),
  topic: z.string().optional(),
  estimatedMinutes: z.number(),
  targetQuestions: z.number(),
});

export const dailyActivitySchema = plannedStudySchema.extend({
  /** A day on the student's own calendar. */
  date: z.string(),
  kind: z.enum(['priority-practice', 'error-review', 'mini-exam']),
  title: z.string(),
  description: z.string(),
  subjectId: subjectIdSchema.optional(),
  status: z.enum(['pending', 'completed']),
  rescheduledFrom: z.string().optional(),
});
export type DailyActivity = z.infer<typeof dailyActivitySchema>;

const admissionActivitySchema = plannedStudySchema.extend({ subjectId: subjectIdSchema, sessionNumber: z.number() });
export type AdmissionActivity = z.infer<typeof admissionActivitySchema>;

export const admissionPlanSchema = z.object({
  id: z.string(),
  appliedAt: z.string(),
  strategyGeneratedAt: z.string(),
  strategyVersion: z.string(),
  mode: z.enum(['conservative', 'intensive']),
  weeklyMinutes: z.number(),
  targetCareerIds: z.array(z.string()),
  targetCareerNames: z.array(z.string()),
  reasons: z.array(z.string()),
  activities: z.array(admissionActivitySchema),
});
export type AdmissionPlan = z.infer<typeof admissionPlanSchema>;

/** What the student did on the day of a plan. */
export interface PlanEvidence {
  studiedMinutes: number;
  answeredQuestions: number;
  answeredBySubject: Partial<Record<SubjectId, number>>;
  /** By `<subject>:<topic>`. */
  answeredByTopic?: Record<string, number>;
  completedPractices: number;
  completedExams: number;
  /** Activities that a completed practice or exam was started from. */
  completedActivityIds?: readonly string[];
}

export interface WeakTopic {
  subjectId: SubjectId;
  topic: string;
}

export interface DailyPlanInput {
  date: DayText;
  settings: PlanSettings;
  evidence: PlanEvidence;
  weakTopic?: WeakTopic;
  /** Activities that were moved here from earlier days. */
  carriedActivities?: readonly DailyActivity[];
  /** Activities that were moved to another day. */
  excludedActivityIds?: readonly string[];
}

export interface DailyPlan {
  date: DayText;
  settings: PlanSettings;
  studiedMinutes: number;
  answeredQuestions: number;
  completedActivities: number;
  totalActivities: number;
  completionPercentage: number;
  estimatedMinutesLeft: number;
  activities: DailyActivity[];
}

/** The part of the strategy for the target careers that a plan is made from. */
export interface PlannedStrategy {
  generatedAt: string;
  strategyVersion: string;
  mode: 'conservative' | 'intensive';
  weeklyMinutes: number;
  targetCareerIds: readonly string[];
  reasons: readonly string[];
  recommendedWeeklyDistribution: readonly {
    subjectId: SubjectId;
    minutes: number;
    sessions: number;
    topics: readonly string[];
  }[];
  prioritySubjects: readonly {
    subjectId: SubjectId;
    priority: 'high' | 'medium' | 'low' | 'not_used';
    opportunityScore: number;
  }[];
}
