import { timeOfChange } from '#/core/clock';
import type { StudyRecord } from './studyRecord';

export type SavedQuestions = Pick<StudyRecord, 'savedQuestionIds' | 'savedQuestionTimes'>;

/** Whether the student last saved or removed a question. */
export interface SavedMark {
  questionId: string;
  saved: boolean;
  /** Missing if it could not be read any more. */
  changedAt?: string;
}

/** Includes removed questions: another device may still have them saved. */
export function savedMarksIn({ savedQuestionIds, savedQuestionTimes: times }: SavedQuestions): SavedMark[] {
  const saved = new Set(savedQuestionIds);
  return [...new Set([...savedQuestionIds, ...Object.keys(times)])].map((questionId) => ({
    questionId,
    saved: saved.has(questionId),
    changedAt: times[questionId],
  }));
}

/** For each question, the later change counts. */
export function withSavedMarks(known: SavedQuestions, marks: readonly SavedMark[]): SavedQuestions {
  const { savedQuestionIds, savedQuestionTimes: times } = known;
  const isNews = ({ questionId, saved, changedAt = '' }: SavedMark) =>
    changedAt > (times[questionId] ?? '') || (saved && !times[questionId] && !savedQuestionIds.includes(questionId));
  const news = marks.filter(isNews);
  if (news.length === 0) return { savedQuestionIds, savedQuestionTimes: times };
  const isIn = new Map(news.map(({ questionId, saved }) => [questionId, saved]));
  const added = news.filter(({ questionId, saved }) => saved && !savedQuestionIds.includes(questionId));
  return {
    savedQuestionIds: [
      ...savedQuestionIds.filter((id) => isIn.get(id) !== false),
      ...added.map(({ questionId }) => questionId),
    ],
    savedQuestionTimes: {
      ...times,
      ...Object.fromEntries(news.flatMap(({ questionId, changedAt }) => (changedAt ? [[questionId, changedAt]] : []))),
    },
  };
}

/** The change gets a later time than any known one, so that it counts even if another device's clock is ahead. */
export const withSaved = (known: SavedQuestions, questionId: string, saved: boolean, now: string): SavedQuestions =>
  withSavedMarks(known, [
    { questionId, saved, changedAt: timeOfChange(known.savedQuestionTimes[questionId] ?? '', now) },
  ]);
