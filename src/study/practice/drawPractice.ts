import { clock } from '#/core/clock';
import { drawPaper } from '../exams/examPaper';
import { questionsInOrder } from '../questions/questionFilters';
import type { Question } from '../questions/questionSchema';
import { type AnswerRecord, newestAnswers } from '../record/answers';
import { difficultyMatches, selectPracticeQuestionIds } from './practiceQuestionSelection';
import type { PracticeSettings } from './practiceSession';
import { closestTo, filterPracticeQuestions, type PracticeHistory, type PracticeView } from './practiceSubjects';

/**
 * The questions of a new practice. With a fixed level they are drawn as for an exam; adaptive practices have their own
 * selector.
 */
export function drawPractice(
  questions: readonly Question[],
  answers: readonly AnswerRecord[],
  settings: PracticeSettings,
  seed: unknown = clock.now(),
): string[] {
  const isAsked = (question: Question) => difficultyMatches(question, settings.difficulty);
  const inOrder = settings.difficulty === 'adaptive' ? questions : drawnOrder(questions.filter(isAsked), answers, seed);
  return selectPracticeQuestionIds(inOrder, answers, settings);
}

/** Whatever the student has set for new questions. */
const ofAnyKind = { difficulty: 'adaptive', onlyNewQuestions: false, includeFailedQuestions: true } as const;

/** The same of what a search and a filter have found; questions about just what was searched come first. */
export function drawFound(
  questions: readonly Question[],
  view: PracticeView,
  history: PracticeHistory,
  settings: PracticeSettings,
): string[] {
  const found = filterPracticeQuestions(questions, view, history);
  const closest = view.search && found.length < questions.length ? closestTo(view.search, found) : [];
  const wanted = view.filter === 'all' ? settings : { ...settings, ...ofAnyKind };
  const drawn = [closest, found].flatMap((some) => drawPractice(some, history.answers, wanted));
  return [...new Set(drawn)].slice(0, settings.questionCount);
}

/** Questions that were never answered first, then those answered longest ago. */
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
