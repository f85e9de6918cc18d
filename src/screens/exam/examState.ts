import { clamp } from '#/core/numbers';
import type { ExamSessionRecord } from '#/study/exams/examSessionReducer';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import type { Question } from '#/study/questions/questionSchema';

/** What every part of an open exam is given. */
export interface ExamPartProps {
  sessionId: string;
  questions: readonly Question[];
}

export const useExam = <Value>(sessionId: string, select: (exam: ExamSessionRecord) => Value): Value =>
  useExamSessionStore(({ sessions }) => select(sessions[sessionId] as ExamSessionRecord));

/** Some questions of the exam may no longer exist: a position beyond the end then means the last one. */
export function useCurrentQuestion({ sessionId, questions }: ExamPartProps) {
  const position = useExam(sessionId, ({ currentIndex }) => clamp(currentIndex, 0, questions.length - 1));
  return { position, question: questions[position] as Question };
}

export const useAnsweredCount = ({ sessionId, questions }: ExamPartProps) =>
  useExam(sessionId, ({ answers }) => questions.filter(({ id }) => answers[id] !== undefined).length);
