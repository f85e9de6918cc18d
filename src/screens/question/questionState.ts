import { useStore } from 'zustand';
import type { PracticeRun } from '#/study/practice/practiceRun';
import type { Question } from '#/study/questions/questionSchema';
import { useStudyStore } from '#/study/record/studyStore';

/** What every part of the question page is given. */
export interface QuestionPartProps {
  run: PracticeRun;
  question: Question;
}

export const letterOf = (alternative: number) => 'ABCDE'.charAt(alternative);

export const useGivenAnswer = ({ run, question }: QuestionPartProps) =>
  useStore(run, ({ answers }) => answers[question.id]);

export const useIsSaved = ({ id }: Question) => useStudyStore((state) => state.savedQuestionIds.includes(id));

/** A question that was saved before this practice counts as marked. */
export function useMark({ run, question }: QuestionPartProps) {
  const isSaved = useIsSaved(question);
  const isMarked = useStore(run, (state) => state.markedQuestionIds.includes(question.id)) || isSaved;
  return { isMarked, toggleMarked: run.getState().toggleMarked };
}
