import { clock } from '#/core/clock';
import { drawPaper } from '../exams/examPaper';
import { questionsInOrder } from '../questions/questionFilters';
import type { Question } from '../questions/questionSchema';
import { type AnswerRecord, newestAnswers } from '../record/answers';
import { difficultyMatches, selectPracticeQuestionIds } from './practiceQuestionSelection';
import type { PracticeSettings } from './practiceSession';

/**
 * The questions of a new practice. One of a single level chooses from them as exams are drawn; an adaptive one has a way
 * of its own.
 */
export function drawPractice(
  questions: readonly Question[],
  answers: readonly AnswerRecord[],
  settings: PracticeSettings,
  mode: 'default' | 'failed',
  seed: unknown = clock.now(),
): string[] {
  const isAsked = (question: Question) => mode === 'failed' || difficultyMatches(question, settings.difficulty);
  const inOrder = settings.difficulty === 'adaptive' ? questions : drawnOrder(questions.filter(isAsked), answers, seed);
  return selectPracticeQuestionIds(inOrder, answers, settings, undefined, undefined, mode);
}

/** First what was never answered, also of a text that is half done; then what was answered longest ago. */
function drawnOrder(questions: readonly Question[], answers: readonly AnswerRecord[], seed: unknown): Question[] {
  const given = newestAnswers(answers);
  const exams = [...given.values()].map(({ questionId, answeredAt }) => ({
    questionIds: [questionId],
    startedAt: answeredAt,
  }));
  const draw = (some: readonly Question[]) => {
    const subjectIds = [...new Set(some.map(({ subjectId }) => subjectId))];
    return questionsInOrder(some, drawPaper(some, subjectIds, some.length, { exams, seed }));
  };
  return [...draw(questions.filter(({ id }) => !given.has(id))), ...draw(questions.filter(({ id }) => given.has(id)))];
}
