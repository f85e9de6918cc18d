import { useQuery } from '@tanstack/react-query';
import type { SubjectId } from '#/core/subjects';
import { getQuestions } from './questionRepository';

/** `data` once loaded, `isLoading`, `isError`, `refetch`. Most screens ask for the whole list and filter it. */
export const useQuestions = (subjectId?: SubjectId, topic?: string) =>
  useQuery({
    queryKey: ['questions', subjectId || 'all', topic || 'all'],
    queryFn: () => getQuestions(subjectId, topic),
    structuralSharing: false, // Comparing 1,670 nested questions at each reload freezes a cheap phone.
  });
