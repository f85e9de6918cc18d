import { z } from 'zod';
import { clock, timeOfChange } from '#/core/clock';
import { clamp } from '#/core/numbers';
import { subjectIdSchema } from '../questions/questionSchema';

export const examSessionRecordSchema = z.object({
  id: z.string(),
  mode: z.enum(['full', 'subject', 'mini']),
  subjectIds: z.array(subjectIdSchema),
  questionIds: z.array(z.string()),
  durationMinutes: z.number(),
  studyPlanActivityId: z.string().optional(),
  officialFormat: z.boolean().optional(),
  displayLabel: z.string().optional(),
  startedAt: z.string(),
  endsAt: z.string(),
  currentIndex: z.number().default(0),
  /** By question id, the position of the chosen alternative. */
  answers: z.record(z.string(), z.number()).default({}),
  markedQuestionIds: z.array(z.string()).default([]),
  /** Minutes left at which the student has been warned. */
  shownWarnings: z.array(z.number()).default([]),
  status: z.enum(['active', 'submitted', 'expired', 'abandoned']),
  updatedAt: z.string(),
  /** When each question was last answered and marked: by it copies on two devices are joined. */
  changedAt: z
    .object({ answers: z.record(z.string(), z.string()), marks: z.record(z.string(), z.string()) })
    .optional(),
});
export type ExamSessionRecord = z.infer<typeof examSessionRecordSchema>;
export type ExamMode = ExamSessionRecord['mode'];

/** Whether it has a result: by the student's own hand or because the time ran out. */
export const isHandedIn = (session: ExamSessionRecord | undefined): session is ExamSessionRecord =>
  session?.status === 'submitted' || session?.status === 'expired';

export type ExamSessionAction =
  | { type: 'ANSWER'; questionId: string; selectedIndex: number }
  | { type: 'GO_TO'; index: number }
  | { type: 'TOGGLE_MARK'; questionId: string }
  | { type: 'SHOW_WARNING'; minutes: number }
  | { type: 'SUBMIT'; status: 'submitted' | 'expired' }
  | { type: 'ABANDON' };

/** A closed exam can still be leafed through. What changes nothing gives back the very same record. */
export function examSessionReducer(
  session: ExamSessionRecord,
  action: ExamSessionAction,
  now = clock.nowIso(),
): ExamSessionRecord {
  if (session.status !== 'active' && action.type !== 'GO_TO') return session;
  const updatedAt = timeOfChange(session.updatedAt, now);
  const change = changeOf(session, action, updatedAt);
  if (!change) return session;
  const { changedAt, ...next } = { ...session, updatedAt, ...change };
  return next.status === 'submitted' || !changedAt ? next : { ...next, changedAt }; // Nothing is joined to what she handed in.
}

function changeOf(
  session: ExamSessionRecord,
  action: ExamSessionAction,
  now: string,
): Partial<ExamSessionRecord> | undefined {
  const { answers, questionIds, markedQuestionIds, shownWarnings, changedAt = { answers: {}, marks: {} } } = session;
  switch (action.type) {
    case 'ANSWER':
      return {
        answers: { ...answers, [action.questionId]: action.selectedIndex },
        changedAt: { ...changedAt, answers: { ...changedAt.answers, [action.questionId]: now } },
      };
    case 'GO_TO':
      return { currentIndex: clamp(action.index, 0, Math.max(0, questionIds.length - 1)) };
    case 'TOGGLE_MARK':
      return {
        markedQuestionIds: markedQuestionIds.includes(action.questionId)
          ? markedQuestionIds.filter((id) => id !== action.questionId)
          : [...markedQuestionIds, action.questionId],
        changedAt: { ...changedAt, marks: { ...changedAt.marks, [action.questionId]: now } },
      };
    case 'SHOW_WARNING':
      // The student has done nothing: another device's copy stays the newer one.
      return shownWarnings.includes(action.minutes)
        ? undefined
        : { shownWarnings: [...shownWarnings, action.minutes], updatedAt: session.updatedAt };
    case 'SUBMIT':
      return { status: action.status };
    case 'ABANDON':
      return { status: 'abandoned' };
    default:
      return undefined;
  }
}
