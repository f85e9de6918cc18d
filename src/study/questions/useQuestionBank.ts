import { useLoading } from '#/core/loading';
import type { SubjectId } from '#/core/subjects';
import type { Question } from './questionSchema';
import { useQuestions } from './useQuestions';

const noQuestions: readonly Question[] = [];

/** Questions for a screen that also shows what these stores hold: none until both are there. */
export function useQuestionBank(stores: Parameters<typeof useLoading>[2], subjectId?: SubjectId, topic?: string) {
  const query = useQuestions(subjectId, topic);
  const loading = useLoading('No pudimos cargar las preguntas', query, stores);
  return { questions: query.data ?? noQuestions, loading };
}
