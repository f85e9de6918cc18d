import { DAY_MS } from '#/core/days';
import { clamp, round } from '#/core/numbers';
import type { Question } from '../questions/questionSchema';
import { type AnswerRecord, oldestFirst } from '../record/answers';

const FIRST_EASE = 2.5;
const MIN_EASE = 1.3;
const DAYS_AFTER_A_MISTAKE = 0.25;
const FIRST_INTERVALS_DAYS = [1, 3];
/** The latest moment that a date can express. */
const END_OF_TIME_MS = 8.64e15;
const PRIORITY_OF_A_NEW_QUESTION = 1.15;

export interface SpacedRepetitionState {
  questionId: string;
  repetitions: number;
  consecutiveCorrect: number;
  easeFactor: number;
  intervalDays: number;
  nextReviewAt: string;
  lastAnsweredAt: string;
  lastCorrectAt?: string;
}
export type SpacedRepetitionMap = Record<string, SpacedRepetitionState>;

export interface SpacedRepetitionReview {
  questionId: string;
  correct: boolean;
  usedHint?: boolean;
  responseTimeSeconds?: number;
  expectedTimeSeconds?: number;
  answeredAt: string;
}

/** The quality of a right answer, from 3 to 5: minus one for a hint, minus one if it was very fast. */
function qualityOf({ usedHint, responseTimeSeconds, expectedTimeSeconds }: SpacedRepetitionReview) {
  const isFast = responseTimeSeconds && expectedTimeSeconds && responseTimeSeconds < 0.4 * expectedTimeSeconds;
  return 5 - (usedHint ? 1 : 0) - (isFast ? 1 : 0);
}

/** The next state, with an empty `nextReviewAt`: `replay` needs only the last date, and formatting each one is slow. */
function stateWithoutReviewDate(
  before: SpacedRepetitionState | undefined,
  review: SpacedRepetitionReview,
): SpacedRepetitionState {
  const { questionId, correct, answeredAt } = review;
  const ease = before?.easeFactor ?? FIRST_EASE;
  if (!correct) {
    return {
      questionId,
      repetitions: 0,
      consecutiveCorrect: 0,
      easeFactor: Math.max(MIN_EASE, round(ease - 0.2, 2)),
      intervalDays: DAYS_AFTER_A_MISTAKE,
      nextReviewAt: '',
      lastAnsweredAt: answeredAt,
      lastCorrectAt: before?.lastCorrectAt,
    };
  }
  const missing = 5 - qualityOf(review);
  const repetitions = (before?.repetitions ?? 0) + 1;
  return {
    questionId,
    repetitions,
    consecutiveCorrect: (before?.consecutiveCorrect ?? 0) + 1,
    easeFactor: Math.max(MIN_EASE, round(ease + (0.1 - missing * (0.08 + missing * 0.02)), 2)),
    intervalDays: FIRST_INTERVALS_DAYS[repetitions - 1] ?? Math.max(4, round((before?.intervalDays ?? 3) * ease, 2)),
    nextReviewAt: '',
    lastAnsweredAt: answeredAt,
    lastCorrectAt: answeredAt,
  };
}

function setReviewDate(state: SpacedRepetitionState): SpacedRepetitionState {
  const dueMs = Date.parse(state.lastAnsweredAt) + state.intervalDays * DAY_MS;
  state.nextReviewAt = new Date(Math.min(END_OF_TIME_MS, dueMs)).toISOString();
  return state;
}

export class SpacedRepetitionService {
  update(state: SpacedRepetitionState | undefined, review: SpacedRepetitionReview): SpacedRepetitionState {
    return setReviewDate(stateWithoutReviewDate(state, review));
  }

  /** How urgent it is to ask a question again: from 0.08 right after an answer to 3.5 if it is long overdue. */
  priority(state: SpacedRepetitionState | undefined, now: string): number {
    if (!state) return PRIORITY_OF_A_NEW_QUESTION;
    const msLeft = Date.parse(state.nextReviewAt) - Date.parse(now);
    if (msLeft <= 0) return round(1.5 + Math.min(2, -msLeft / DAY_MS / Math.max(0.25, state.intervalDays)), 2);
    const shareLeft = clamp(msLeft / (state.intervalDays * DAY_MS), 0, 1);
    return round(0.08 + 0.27 * (1 - shareLeft), 2);
  }

  /** The state of every answered question after a history. */
  replay(questions: readonly Question[], answers: readonly AnswerRecord[]): SpacedRepetitionMap {
    const questionById = new Map(questions.map((question) => [question.id, question]));
    const states: SpacedRepetitionMap = {};
    for (const answer of oldestFirst(answers)) {
      const { questionId, correct, usedHint, activeSeconds, estimatedTimeSeconds, answeredAt } = answer;
      states[questionId] = stateWithoutReviewDate(states[questionId], {
        questionId,
        correct,
        usedHint,
        responseTimeSeconds: activeSeconds,
        expectedTimeSeconds: estimatedTimeSeconds ?? questionById.get(questionId)?.estimatedTimeSeconds,
        answeredAt,
      });
    }
    Object.values(states).forEach(setReviewDate);
    return states;
  }
}

export const spacedRepetitionService = new SpacedRepetitionService();
