import { useQuery, useQueryClient } from '@tanstack/react-query';
import type { SubjectId } from '#/core/subjects';
import { filterQuestions } from './questionFilters';
import { getQuestions } from './questionRepository';
import type { Question } from './questionSchema';

const keyOf = (subjectId?: SubjectId, topic?: string) => ['questions', subjectId || 'all', topic || 'all'];

/** `data` once loaded, `isLoading`, `isError`, `refetch`. The whole list, once loaded, answers for its parts at once. */
export function useQuestions(subjectId?: SubjectId, topic?: string) {
  const client = useQueryClient();
  const wholeList = () => client.getQueryState<Question[]>(keyOf());
  return useQuery({
    queryKey: keyOf(subjectId, topic),
    queryFn: () => getQuestions(subjectId, topic),
    initialData: () => {
      const part = filterQuestions(wholeList()?.data ?? [], { subjectId, topic });
      return part.length > 0 ? part : undefined; // What the built-in questions lack, another source may have.
    },
    initialDataUpdatedAt: () => wholeList()?.dataUpdatedAt,
    structuralSharing: false, // Comparing 1,670 nested questions at each reload freezes a cheap phone.
  });
}
