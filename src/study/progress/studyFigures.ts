import { percentage, round } from '#/core/numbers';
import { buildQuestionHistoryInsights, isToReinforce } from '../record/questionHistory';
import type { StudyRecord } from '../record/studyRecord';

/** Totals of the whole history. A question that was answered twice counts twice. */
export function studyFigures({ answers, questionMastery }: Pick<StudyRecord, 'answers' | 'questionMastery'>) {
  const seconds = answers.reduce((sum, { activeSeconds = 0 }) => sum + activeSeconds, 0);
  const insights = [...buildQuestionHistoryInsights(answers, questionMastery).values()];
  return {
    questionCount: answers.length,
    accuracy: percentage(answers.filter(({ correct }) => correct).length, answers.length),
    studiedMinutes: round(seconds / 60),
    /** The length of the list of failed questions. */
    failedCount: insights.filter(isToReinforce).length,
  };
}
