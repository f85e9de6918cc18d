import { useMemo } from 'react';
import { useHasLoaded } from '#/core/useHasLoaded';
import { buildPracticeSubjects, type PracticeView } from '#/study/practice/practiceSubjects';
import type { Question } from '#/study/questions/questionSchema';
import { useQuestions } from '#/study/questions/useQuestions';
import { useStudyStore } from '#/study/record/studyStore';
import { useWhileFocused } from '#/ui/useWhileFocused';

const stores = [useStudyStore];
const noQuestions: readonly Question[] = [];
const everything: PracticeView = { search: '', filter: 'all' };

/** While it loads there is a row for each subject, without figures. */
export function usePracticeSubjects({ search, filter }: PracticeView) {
  const query = useQuestions();
  const { data: questions = noQuestions } = query;
  const isLoading = !useHasLoaded(stores) || query.isLoading;
  const answers = useWhileFocused(useStudyStore((state) => state.answers));
  const savedQuestionIds = useStudyStore((state) => state.savedQuestionIds);
  const subjects = useMemo(
    () => buildPracticeSubjects(questions, isLoading ? everything : { search, filter }, { answers, savedQuestionIds }),
    [questions, isLoading, search, filter, answers, savedQuestionIds],
  );
  return { subjects, isLoading, isError: query.isLoadingError, refetch: query.refetch };
}
