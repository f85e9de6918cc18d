import { anAnswer, aQuestion } from '../fixtures';
import { reviewItems } from './answerReview';

test('an exam shows its own answers, then the latest ones from anywhere, and leaves out questions that have gone', () => {
  const questions = ['a', 'b', 'c', 'd'].map((id) => aQuestion({ id, correctIndex: 1 }));
  const answers = [
    anAnswer({ questionId: 'a', selectedIndex: 1 }),
    anAnswer({ questionId: 'b', selectedIndex: 2 }),
    anAnswer({ questionId: 'b', selectedIndex: 1 }),
  ];
  const shown = reviewItems(['d', 'gone', 'b', 'a', 'c'], questions, answers, { a: 0, c: 1 });
  expect(shown.map(({ question, selectedIndex, status }) => [question.id, selectedIndex, status])).toEqual([
    ['d', undefined, 'omitted'],
    ['b', 1, 'correct'],
    ['a', 0, 'incorrect'],
    ['c', 1, 'correct'],
  ]);
});
