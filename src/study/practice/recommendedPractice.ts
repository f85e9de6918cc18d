import { type SubjectId, subjectById } from '#/core/subjects';
import type { Question } from '../questions/questionSchema';
import { type AnswerRecord, newestAnswers, oldestFirst } from '../record/answers';

const MISTAKES_LOOKED_AT = 30;
const MOST_RECOMMENDATIONS = 3;
const MOST_QUESTIONS = 20;

/** A topic worth reinforcing. */
export interface PracticeRecommendation {
  id: string;
  subjectId: SubjectId;
  subjectName: string;
  topic: string;
  difficultyLabel: 'REFUERZO';
  questionCount: number;
  reason: string;
}

/** The topics with the most questions still answered wrong; of equal ones, first where the latest mistake was made. */
export function buildRecommendedPractice(
  questions: readonly Question[],
  answers: readonly AnswerRecord[],
): PracticeRecommendation[] {
  const questionById = new Map(questions.map((question) => [question.id, question]));
  const mistakes = [...newestAnswers(answers).values()].filter(({ correct }) => !correct);
  const newestFirst = oldestFirst(mistakes).slice(-MISTAKES_LOOKED_AT).reverse();

  const topics = new Map<string, { subjectId: SubjectId; topic: string; mistakes: number }>();
  for (const { questionId } of newestFirst) {
    const question = questionById.get(questionId);
    if (!question) continue;
    const { subjectId, topic } = question;
    const id = `${subjectId}:${topic}`;
    topics.set(id, { subjectId, topic, mistakes: (topics.get(id)?.mistakes ?? 0) + 1 });
  }
  return [...topics]
    .sort(([, a], [, b]) => b.mistakes - a.mistakes)
    .slice(0, MOST_RECOMMENDATIONS)
    .map(([id, { subjectId, topic, mistakes }]) => ({
      id,
      subjectId,
      subjectName: subjectById(subjectId).name,
      topic,
      difficultyLabel: 'REFUERZO',
      questionCount: Math.min(MOST_QUESTIONS, mistakes),
      reason: `${mistakes} ${mistakes === 1 ? 'error reciente' : 'errores recientes'}`,
    }));
}
