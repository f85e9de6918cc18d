import { questionsInOrder } from '../questions/questionFilters';
import type { Question } from '../questions/questionSchema';

const USUAL_COUNT = 5;

interface WantedQuestions {
  questionIds?: readonly string[];
  questionId?: string;
  questionCount?: number;
}

/** The questions of a practice, in its order: the wanted ones that exist or, when none are named, the first ones. */
export function practiceQuestions(
  loaded: readonly Question[],
  { questionId, questionIds = questionId ? [questionId] : [], questionCount = USUAL_COUNT }: WantedQuestions = {},
): readonly Question[] {
  if (questionIds.length === 0) return loaded.slice(0, questionCount);
  return questionsInOrder(loaded, questionIds).slice(0, questionCount);
}

/** What a new practice of these questions is about; null when they are of several subjects and no record can hold it. */
export function scopeOf(questions: readonly Question[]): (Pick<Question, 'subjectId'> & { topic?: string }) | null {
  const [first, ...others] = questions;
  if (!first || others.some(({ subjectId }) => subjectId !== first.subjectId)) return null;
  const isOneTopic = others.every(({ topic }) => topic === first.topic);
  return { subjectId: first.subjectId, topic: isOneTopic ? first.topic : undefined };
}
