import { questionsInOrder } from '../questions/questionFilters';
import type { Question } from '../questions/questionSchema';

const USUAL_COUNT = 5;

interface WantedQuestions {
  questionIds?: readonly string[];
  questionId?: string;
  questionCount?: number;
}

/** The questions with the wanted ids, in their order; without ids, the first ones of the list. */
export function practiceQuestions(
  loaded: readonly Question[],
  { questionId, questionIds = questionId ? [questionId] : [], questionCount = USUAL_COUNT }: WantedQuestions = {},
): readonly Question[] {
  if (questionIds.length === 0) return loaded.slice(0, questionCount);
  return questionsInOrder(loaded, questionIds).slice(0, questionCount);
}

/** Subject and topic of a new practice. Null for several subjects: such a practice has no stored session. */
export function subjectAndTopicOf(
  questions: readonly Question[],
): (Pick<Question, 'subjectId'> & { topic?: string }) | null {
  const [first, ...others] = questions;
  if (!first || others.some(({ subjectId }) => subjectId !== first.subjectId)) return null;
  const isOneTopic = others.every(({ topic }) => topic === first.topic);
  return { subjectId: first.subjectId, topic: isOneTopic ? first.topic : undefined };
}
