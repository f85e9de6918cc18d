import { useMemo, useState } from 'react';
import { useHasLoaded } from '#/core/useHasLoaded';
import { ALL, type LibraryFilter, questionLibrary } from '#/study/practice/questionLibrary';
import type { Question } from '#/study/questions/questionSchema';
import { useQuestions } from '#/study/questions/useQuestions';
import { useStudyStore } from '#/study/record/studyStore';

const stores = [useStudyStore];
const noQuestions: readonly Question[] = [];

export type Library = ReturnType<typeof useLibrary>;

/** These questions, and how far the student has narrowed them down. */
export function useLibrary(questionIds: ReadonlySet<string>) {
  const { data: questions, isLoading, refetch } = useQuestions();
  const hasLoaded = useHasLoaded(stores);
  const [filter, setFilter] = useState<LibraryFilter>({ subjectId: ALL, topic: ALL });
  const shown = useMemo(
    () => questionLibrary(questions ?? noQuestions, questionIds, filter),
    [questions, questionIds, filter],
  );
  const isWaiting = isLoading || !hasLoaded;
  return { ...shown, subjectId: filter.subjectId, setFilter, isWaiting, hasFailed: !isWaiting && !questions, refetch };
}
