import { z } from 'zod';
import { clock } from '#/core/clock';
import { mergedEach } from '#/core/merging';
import { latestBy } from '#/core/order';
import { readUntilSchema } from '#/core/readUntil';
import { persistedStore } from '#/core/saving/persistedStore';
import { storageKeys } from '#/core/storageKeys';
import {
  type ExamSessionAction,
  type ExamSessionRecord,
  examSessionRecordSchema,
  examSessionReducer,
} from './examSessionReducer';
import { remainingSeconds } from './examTime';
import { mergedExam, mergedResults } from './mergedExam';
import { type ExamResultRecord, examResultRecordSchema } from './scoring';

const MINUTE_MS = 60_000;

const examDataSchema = z.object({
  sessions: z.record(z.string(), examSessionRecordSchema),
  /** By the id of the exam session. */
  results: z.record(z.string(), examResultRecordSchema),
  activeSessionId: z.string().nullable(),
  readUntil: readUntilSchema,
});
type ExamData = z.infer<typeof examDataSchema>;

const noExamData: ExamData = { sessions: {}, results: {}, activeSessionId: null, readUntil: {} };

/** The account's exams after it took over a guest's. */
function withGuestExams(own: ExamData, guests: ExamData): ExamData {
  const sessions = mergedEach(own.sessions, guests.sessions, mergedExam);
  return {
    sessions,
    results: mergedResults(own.results, guests.results, sessions),
    activeSessionId: guests.activeSessionId ?? own.activeSessionId,
    readUntil: own.readUntil,
  };
}

export type ExamSessionInput = Pick<
  ExamSessionRecord,
  'mode' | 'subjectIds' | 'questionIds' | 'durationMinutes' | 'studyPlanActivityId' | 'officialFormat' | 'displayLabel'
>;

export interface ExamSessionState extends ExamData {
  createSession: (input: ExamSessionInput) => ExamSessionRecord;
  dispatch: (sessionId: string, action: ExamSessionAction) => void;
  saveResult: (result: ExamResultRecord) => void;
  clearExamData: () => void;
}

export const useExamSessionStore = persistedStore<ExamSessionState>(
  { key: storageKeys.examSessions, schema: examDataSchema, personal: { takeOver: withGuestExams } },
  (set) => ({
    ...noExamData,
    createSession: (input) => {
      const now = clock.now();
      const startedAt = new Date(now).toISOString();
      const session: ExamSessionRecord = {
        ...input,
        id: `exam-${now}`,
        startedAt,
        endsAt: new Date(now + input.durationMinutes * MINUTE_MS).toISOString(),
        currentIndex: 0,
        answers: {},
        markedQuestionIds: [],
        shownWarnings: [],
        status: 'active',
        updatedAt: startedAt,
      };
      set(({ sessions }) => ({ sessions: { ...sessions, [session.id]: session }, activeSessionId: session.id }));
      return session;
    },
    dispatch: (sessionId, action) => {
      const now = clock.nowIso();
      set((state) => {
        const before = state.sessions[sessionId];
        const session = before && examSessionReducer(before, action, now);
        if (!session || session === before) return state;
        return {
          sessions: { ...state.sessions, [sessionId]: session },
          activeSessionId: session.status === 'active' ? sessionId : null,
        };
      });
    },
    saveResult: (result) => set(({ results }) => ({ results: { ...results, [result.examSessionId]: result } })),
    clearExamData: () => set(noExamData),
  }),
);

/**
 * For the exam's screen. Ignores changes to a closed exam, which would reset `activeSessionId`. After its end, while it
 * is still being handed in, an exam can only be given up: a change would make it count for a later day.
 */
export function changeExam(sessionId: string, action: ExamSessionAction) {
  const { sessions, dispatch } = useExamSessionStore.getState();
  const exam = sessions[sessionId];
  if (exam?.status !== 'active') return;
  if (action.type === 'ABANDON' || remainingSeconds(exam, clock.now()) > 0) dispatch(sessionId, action);
}

/** The exam to go on with: the active one, or else the latest open one that has answers. */
export function examInProgress({ sessions, activeSessionId }: ExamData): ExamSessionRecord | undefined {
  const isOpen = (session: ExamSessionRecord | undefined) => session?.status === 'active';
  const atHand = sessions[activeSessionId ?? ''];
  if (isOpen(atHand)) return atHand;
  const left = Object.values(sessions).filter((session) => isOpen(session) && Object.keys(session.answers).length > 0);
  return latestBy(left, ({ updatedAt }) => updatedAt);
}
