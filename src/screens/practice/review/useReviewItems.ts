import { useMemo } from 'react';
import { useHasLoaded } from '#/core/useHasLoaded';
import type { RootStackParamList } from '#/routes/routeParams';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { reviewItems } from '#/study/practice/answerReview';
import type { Question } from '#/study/questions/questionSchema';
import { useQuestions } from '#/study/questions/useQuestions';
import { useStudyStore } from '#/study/record/studyStore';

const stores = [useStudyStore, useExamSessionStore];
const noQuestions: readonly Question[] = [];
const noIds: readonly string[] = [];

/** A link to the review names no questions. */
export function useReviewItems({
  questionIds = noIds,
  examSessionId = '',
}: Partial<RootStackParamList['ReviewAnswers']> = {}) {
  const { data: questions, isLoading, refetch } = useQuestions();
  const hasLoaded = useHasLoaded(stores);
  const answers = useStudyStore((state) => state.answers);
  const examAnswers = useExamSessionStore((state) => state.sessions[examSessionId]?.answers);
  const items = useMemo(
    () => reviewItems(questionIds, questions ?? noQuestions, answers, examAnswers),
    [questionIds, questions, answers, examAnswers],
  );
  const isWaiting = isLoading || !hasLoaded;
  return { items, isWaiting, hasFailed: !isWaiting && !questions, refetch };
}
