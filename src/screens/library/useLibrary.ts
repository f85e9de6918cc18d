import { useMemo, useState } from 'react';
import { ALL, type LibraryFilter, questionLibrary } from '#/study/practice/questionLibrary';
import { useQuestionBank } from '#/study/questions/useQuestionBank';
import { useStudyStore } from '#/study/record/studyStore';

const stores = [useStudyStore];

export type Library = ReturnType<typeof useLibrary>;

/** These questions, filtered by the subject and the topic that the student chooses. */
export function useLibrary(questionIds: ReadonlySet<string>) {
  const { questions, ...loading } = useQuestionBank(stores);
  const [filter, setFilter] = useState<LibraryFilter>({ subjectId: ALL, topic: ALL });
  const shown = useMemo(() => questionLibrary(questions, questionIds, filter), [questions, questionIds, filter]);
  return { ...loading, ...shown, subjectId: filter.subjectId, setFilter };
}
