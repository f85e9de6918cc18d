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
  /** Warnings that were shown already, by their minutes before the end. */
  shownWarnings: z.array(z.number()).default([]),
  status: z.enum(['active', 'submitted', 'expired', 'abandoned']),
  updatedAt: z.string(),
  /** When each question was last answered and marked. Used to merge the copies of two devices. */
  changedAt: z
    .object({ answers: z.record(z.string(), z.string()), marks: z.record(z.string(), z.string()) })
    .optional(),
});
export type ExamSessionRecord = z.infer<typeof examSessionRecordSchema>;
export type ExamMode = ExamSessionRecord['mode'];

/** Whether the exam is over and has a result, also if the time ran out. */
export const isHandedIn = (session: ExamSessionRecord | undefined): session is ExamSessionRecord =>
  session?.status === 'submitted' || session?.status === 'expired';

export type ExamSessionAction =
  | { type: 'ANSWER'; questionId: string; selectedIndex: number }
  | { type: 'GO_TO'; index: number }
  | { type: 'TOGGLE_MARK'; questionId: string }
  | { type: 'SHOW_WARNING'; minutes: number }
  | { type: 'SUBMIT'; status: 'submitted' | 'expired' }
  | { type: 'ABANDON' };

/** In a closed exam only the position can change. Returns `session` itself if nothing changed. */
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
  // A submitted exam needs no `changedAt`: merging copies leaves it as it is.
  return next.status === 'submitted' || !changedAt ? next : { ...next, changedAt };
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
      // Keeps `updatedAt`: a warning must not make this copy newer than another device's.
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
