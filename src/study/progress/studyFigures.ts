import { percentage, round } from '#/core/numbers';
import type { StudyRecord } from '../record/studyRecord';

/** Totals of the whole history. A question that was answered twice counts twice. */
export function studyFigures({ answers }: Pick<StudyRecord, 'answers'>) {
  const seconds = answers.reduce((sum, { activeSeconds = 0 }) => sum + activeSeconds, 0);
  return {
    questionCount: answers.length,
    accuracy: percentage(answers.filter(({ correct }) => correct).length, answers.length),
    studiedMinutes: round(seconds / 60),
  };
}
