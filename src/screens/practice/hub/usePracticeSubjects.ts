import { useMemo } from 'react';
import { useHasLoaded } from '#/core/useHasLoaded';
import { buildPracticeSubjects, type PracticeView } from '#/study/practice/practiceSubjects';
import type { Question } from '#/study/questions/questionSchema';
import { useQuestions } from '#/study/questions/useQuestions';
import { useStudyStore } from '#/study/record/studyStore';
import { useWhileFocused } from '#/ui/useWhileFocused';

const stores = [useStudyStore];
const noQuestions: readonly Question[] = [];

/** While it loads there is a row for each subject, without figures. */
export function usePracticeSubjects({ search, filter }: PracticeView) {
  const { data: questions = noQuestions, isLoading, isError, refetch } = useQuestions();
  const hasLoaded = useHasLoaded(stores);
  const answers = useWhileFocused(useStudyStore((state) => state.answers));
  const savedQuestionIds = useStudyStore((state) => state.savedQuestionIds);
  const subjects = useMemo(
    () => buildPracticeSubjects(questions, { search, filter }, { answers, savedQuestionIds }),
    [questions, search, filter, answers, savedQuestionIds],
  );
  return { subjects, isLoading: isLoading || !hasLoaded, isError, refetch };
}
