import { clock } from '#/core/clock';
import type { Question } from '../questions/questionSchema';
import { useStudyStore } from '../record/studyStore';
import { answersOfExam, handedIn } from './examOutcome';
import { isHandedIn } from './examSessionReducer';
import { useExamSessionStore } from './examSessionStore';

/**
 * Closes an exam, scores it and records its answers. That happens once, however often it is asked for: by a second tap,
 * or by another tab in which the time runs out as well.
 */
export function handInExam(sessionId: string, status: 'submitted' | 'expired', questions: readonly Question[]) {
  const sessionNow = () => useExamSessionStore.getState().sessions[sessionId];
  if (isHandedIn(sessionNow())) return;
  const now = clock.now();
  useExamSessionStore.setState((state) => handedIn(state, sessionId, status, questions, now));
  const session = sessionNow();
  if (isHandedIn(session)) useStudyStore.getState().recordAnswers(answersOfExam(session, questions));
}
