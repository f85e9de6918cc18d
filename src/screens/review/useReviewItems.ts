import { useMemo } from 'react';
import type { RootStackParamList } from '#/routes/routeParams';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { reviewItems } from '#/study/practice/answerReview';
import { useQuestionBank } from '#/study/questions/useQuestionBank';
import { oldestFirst } from '#/study/record/answers';
import { useStudyStore } from '#/study/record/studyStore';

const stores = [useStudyStore, useExamSessionStore];
const noIds: readonly string[] = [];

/** The questions to review, with the student's answers. There are none if a link has opened the screen. */
export function useReviewItems({
  questionIds = noIds,
  examSessionId = '',
}: Partial<RootStackParamList['ReviewAnswers']> = {}) {
  const { questions, ...loading } = useQuestionBank(stores);
  const answers = useStudyStore((state) => state.answers);
  const examAnswers = useExamSessionStore((state) => state.sessions[examSessionId]?.answers);
  const items = useMemo(
    () => reviewItems(questionIds, questions, oldestFirst(answers), examAnswers),
    [questionIds, questions, answers, examAnswers],
  );
  return { items, ...loading };
}
