import { clock } from '#/core/clock';
import { latestBy } from '#/core/order';
import { questionsInOrder } from '../questions/questionFilters';
import { getQuestions } from '../questions/questionRepository';
import type { Question } from '../questions/questionSchema';
import { useStudyStore } from '../record/studyStore';
import { answeredAtOf, answersOfExam, handedIn } from './examOutcome';
import { isHandedIn } from './examSessionReducer';
import { useExamSessionStore } from './examSessionStore';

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

/**
 * An app that is closed right after the hand-in has kept the exam and may have lost its answers on their way to the
 * study record. Run it at every start.
 */
export async function recordLeftAnswers() {
  await Promise.all([useExamSessionStore.whenLoaded(), useStudyStore.whenLoaded()]);
  const exams = Object.values(useExamSessionStore.getState().sessions).filter(isHandedIn);
  const last = latestBy(exams, ({ updatedAt }) => updatedAt);
  if (!last || Object.keys(last.answers).length === 0) return;
  const answeredAt = answeredAtOf(last);
  if (useStudyStore.getState().answers.some((answer) => answer.answeredAt === answeredAt)) return;
  const bank = await getQuestions().catch(() => []); // The next start tries again.
  const questions = questionsInOrder(bank, last.questionIds);
  useStudyStore.getState().recordAnswers(answersOfExam(last, questions));
}
