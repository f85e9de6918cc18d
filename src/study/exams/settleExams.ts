import { isOther } from '#/core/joining';
import { byText } from '#/core/order';
import { questionsInOrder } from '../questions/questionFilters';
import { getQuestions } from '../questions/questionRepository';
import type { AnswerRecord } from '../record/answers';
import { joinedRecord } from '../record/joinedRecord';
import { useStudyStore } from '../record/studyStore';
import { answersOfExam, resultOfExam } from './examOutcome';
import { type ExamSessionRecord, isHandedIn } from './examSessionReducer';
import { useExamSessionStore } from './examSessionStore';
import { isResultOf } from './joinedExam';
import type { ExamResultRecord } from './scoring';

/**
 * Another device may have had an exam open too: where the copies were joined, its result and its answers are worked out
 * anew. Gives the results that are others now.
 */
export async function settleExams(): Promise<ExamResultRecord[]> {
  if (unsettledExams().length === 0) return [];
  const bank = await getQuestions();
  // Looked up anew: more may have come meanwhile.
  return unsettledExams().flatMap((session) => {
    const questions = questionsInOrder(bank, session.questionIds);
    if (questions.length === 0) return []; // It would count as 0 of 0.
    const before = useExamSessionStore.getState().results;
    const result = resultOfExam(session, questions, before);
    useExamSessionStore.takeIn(({ results }) => ({ results: { ...results, [session.id]: result } }));
    const answers = answersOfExam(session, questions);
    // Those to questions that have been withdrawn since can't be worked out again.
    const stays = ({ examSessionId, questionId, selectedIndex }: AnswerRecord) =>
      examSessionId !== session.id ||
      (session.answers[questionId] === selectedIndex && !questions.some(({ id }) => id === questionId));
    useStudyStore.takeIn((state) => joinedRecord({ ...state, answers: state.answers.filter(stays) }, { answers }));
    return isOther(before[session.id]?.subjectScores, result.subjectScores) ? [result] : [];
  });
}

function unsettledExams(): ExamSessionRecord[] {
  const { sessions, results } = useExamSessionStore.getState();
  const contradicted = new Set<string>();
  for (const { examSessionId, questionId, selectedIndex } of useStudyStore.getState().answers) {
    const exam = examSessionId ? sessions[examSessionId] : undefined;
    if (exam && exam.answers[questionId] !== selectedIndex) contradicted.add(exam.id);
  }
  return Object.values(sessions)
    .filter(isHandedIn)
    .filter((session) => contradicted.has(session.id) || !isResultOf(results[session.id], session))
    .sort(byText(({ updatedAt }) => updatedAt)); // Each is compared with those before it.
}
