import { percentage, round } from '#/core/numbers';
import { buildQuestionHistoryInsights, isToReinforce } from '../record/questionHistory';
import type { StudyRecord } from '../record/studyRecord';

/** What the whole history comes to. Every attempt counts as a question. */
export function studyFigures({ answers, questionMastery }: Pick<StudyRecord, 'answers' | 'questionMastery'>) {
  const seconds = answers.reduce((sum, { activeSeconds = 0 }) => sum + activeSeconds, 0);
  const insights = [...buildQuestionHistoryInsights(answers, questionMastery).values()];
  return {
    questionCount: answers.length,
    accuracy: percentage(answers.filter(({ correct }) => correct).length, answers.length),
    studiedMinutes: round(seconds / 60),
    /** As many as the list of failed questions holds. */
    failedCount: insights.filter(isToReinforce).length,
  };
}
