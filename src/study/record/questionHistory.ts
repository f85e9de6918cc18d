import { type AnswerRecord, oldestFirst } from './answers';
import { MASTERED_IN_A_ROW, type QuestionMasteryState } from './studyRecord';

/** All answers to one question, summed up. */
export interface QuestionHistoryInsight {
  questionId: string;
  errors: number;
  correct: number;
  /** Right answers since the last wrong one. */
  consecutiveCorrect: number;
  mastered: boolean;
}

/** By question, in the order in which they were first answered. */
export function buildQuestionHistoryInsights(
  answers: readonly AnswerRecord[],
  questionMastery: Readonly<Record<string, QuestionMasteryState>>,
): Map<string, QuestionHistoryInsight> {
  const insights = new Map<string, QuestionHistoryInsight>();
  for (const { questionId, correct } of oldestFirst(answers)) {
    let insight = insights.get(questionId);
    if (!insight) {
      const mastered = Boolean(questionMastery[questionId]?.masteredAt);
      insight = { questionId, errors: 0, correct: 0, consecutiveCorrect: 0, mastered };
      insights.set(questionId, insight);
    }
    insight[correct ? 'correct' : 'errors'] += 1;
    insight.consecutiveCorrect = correct ? insight.consecutiveCorrect + 1 : 0;
  }
  for (const insight of insights.values()) insight.mastered ||= insight.consecutiveCorrect >= MASTERED_IN_A_ROW;
  return insights;
}

/** The student's failed questions: those answered wrongly and not mastered since. */
export const failedQuestionIds = (insights: ReadonlyMap<string, QuestionHistoryInsight>): ReadonlySet<string> =>
  new Set([...insights.values()].flatMap((insight) => (isToReinforce(insight) ? insight.questionId : [])));

export const isToReinforce = ({ errors, mastered }: QuestionHistoryInsight) => errors > 0 && !mastered;
