import { clock } from '#/core/clock';
import { byText } from '#/core/order';
import type { Question } from '../questions/questionSchema';
import type { AnswerRecord } from '../record/answers';
import { useStudyStore } from '../record/studyStore';
import { type ExamSessionRecord, isHandedIn } from './examSessionReducer';
import { type ExamSessionState, useExamSessionStore } from './examSessionStore';
import { remainingSeconds } from './examTime';
import { type ExamResultRecord, scoringService } from './scoring';

/**
 * Closes an exam, scores it and records its answers. That happens once, however often it is asked for: by a second tap,
 * or by another tab in which the time runs out as well.
 */
export function handInExam(sessionId: string, status: 'submitted' | 'expired', questions: readonly Question[]) {
  const now = clock.now();
  useExamSessionStore.setState((state) => handedIn(state, sessionId, status, questions, now));
  const session = useExamSessionStore.getState().sessions[sessionId];
  if (isHandedIn(session)) useStudyStore.getState().recordAnswers(answersOfExam(session, questions));
}

type ExamRecords = Pick<ExamSessionState, 'sessions' | 'results' | 'activeSessionId'>;

/** An exam whose questions are missing stays open: it would count as 0 of 0. */
export function handedIn<Records extends ExamRecords>(
  records: Records,
  sessionId: string,
  status: 'submitted' | 'expired',
  questions: readonly Question[],
  now: number,
): Records {
  const before = records.sessions[sessionId];
  if (before?.status !== 'active' || questions.length === 0) return records;
  const session = { ...before, status, updatedAt: new Date(now).toISOString() };
  return {
    ...records,
    sessions: { ...records.sessions, [sessionId]: session },
    results: { ...records.results, [sessionId]: resultOfExam(session, questions, records.results) },
    activeSessionId: null,
  };
}

/** How long a closed exam took. Time that ran out counts whole, however late somebody noticed. */
function durationOf({ endsAt, durationMinutes, updatedAt }: ExamSessionRecord) {
  return durationMinutes * 60 - remainingSeconds(endsAt, Date.parse(updatedAt));
}

export function resultOfExam(
  session: ExamSessionRecord,
  questions: readonly Question[],
  results: ExamRecords['results'],
): ExamResultRecord {
  const previous = Object.values(results)
    .filter(({ examSessionId }) => examSessionId !== session.id)
    .sort(byText(({ calculatedAt }) => calculatedAt))
    .at(-1);
  const result = scoringService.calculateExamResult({
    examSessionId: session.id,
    questions,
    answers: session.answers,
    durationSeconds: durationOf(session),
    previousEstimatedScore: previous?.estimatedScore,
  });
  return { ...result, calculatedAt: session.updatedAt };
}

/** For the study record. Nobody answered after the end: what is handed in days later still belongs to its own day. */
export function answersOfExam(session: ExamSessionRecord, questions: readonly Question[]): AnswerRecord[] {
  const { answers, status, endsAt, updatedAt } = session;
  const answeredAt = status === 'expired' ? endsAt : updatedAt;
  const activeSeconds = Math.floor(durationOf(session) / Math.max(1, Object.keys(answers).length));
  return questions.flatMap(({ id, subjectId, topic, difficulty, correctIndex, estimatedTimeSeconds }) => {
    const selectedIndex = answers[id];
    if (selectedIndex === undefined) return [];
    return {
      questionId: id,
      subjectId,
      topic,
      difficulty,
      selectedIndex,
      correct: selectedIndex === correctIndex,
      answeredAt,
      activeSeconds,
      estimatedTimeSeconds,
      usedHint: false,
    };
  });
}
