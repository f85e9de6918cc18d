import { useHasLoaded } from '#/core/useHasLoaded';
import type { Question } from '#/study/questions/questionSchema';
import { useQuestions } from '#/study/questions/useQuestions';

const noQuestions: readonly Question[] = [];

/** Every question, once these stores can say what the student has done with it. */
export function useQuestionBank(stores: Parameters<typeof useHasLoaded>[0]) {
  const { data: questions, isFetching, refetch } = useQuestions();
  const hasLoaded = useHasLoaded(stores);
  const isWaiting = !hasLoaded || (!questions && isFetching);
  return { questions: questions ?? noQuestions, isWaiting, hasFailed: !isWaiting && !questions, refetch };
}
