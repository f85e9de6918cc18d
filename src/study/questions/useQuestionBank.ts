import type { SubjectId } from '#/core/subjects';
import { useHasLoaded } from '#/core/useHasLoaded';
import type { Question } from './questionSchema';
import { useQuestions } from './useQuestions';

const noQuestions: readonly Question[] = [];
const unreachable = new Error('No pudimos cargar las preguntas');

/** For screens that show questions together with these stores: `loading` until both are loaded. */
export function useQuestionBank(stores: Parameters<typeof useHasLoaded>[0], subjectId?: SubjectId, topic?: string) {
  const { data, isFetching, refetch } = useQuestions(subjectId, topic);
  const hasLoaded = useHasLoaded(stores);
  const isMissing = data === undefined;
  return {
    questions: data ?? noQuestions,
    loading: !hasLoaded || (isMissing && isFetching),
    /** Stays set while another attempt to load the questions waits for the network. */
    error: isMissing && !isFetching ? unreachable : null,
    reload: refetch,
  };
}
