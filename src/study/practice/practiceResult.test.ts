import {
  formatQuestionNumbers,
  incorrectPracticeQuestionIds,
  practiceResult,
  unansweredQuestionNumbers,
} from './practiceResult';

const ids = ['a', 'b', 'c', 'd'];
/** "+a" is a right answer to the question "a". */
const answersOf = (marks: string) =>
  Object.fromEntries(
    marks
      .split(' ')
      .filter(Boolean)
      .map(([sign, id]) => [id, { selectedIndex: 0, confirmed: true, correct: sign === '+', answeredAt: '' }]),
  );

test.each([
  ['', [], [1, 2, 3, 4], { answered: 0, correct: 0, percentage: 0, estimatedScore: 100 }],
  ['-c +d -a', ['a', 'c'], [2], { answered: 3, correct: 1, percentage: 33, estimatedScore: 400 }],
  ['+a +b -c', ['c'], [4], { answered: 3, correct: 2, percentage: 67, estimatedScore: 700 }],
  ['+a -x', [], [2, 3, 4], { answered: 1, correct: 1, percentage: 100, estimatedScore: 1000 }],
])(
  'a practice with the answers "%s" has the mistakes %j, the unanswered questions %j and the result %j',
  (marks, incorrect, unanswered, figures) => {
    const answers = answersOf(marks);
    expect(practiceResult(ids, answers)).toEqual(figures);
    expect(incorrectPracticeQuestionIds(ids, answers)).toEqual(incorrect);
    expect(unansweredQuestionNumbers(ids, Object.keys(answers))).toEqual(unanswered);
  },
);

test.each([
  [2, '1, 2'],
  [10, '1, 2, 3, 4, 5, 6, 7, 8, 9, 10'],
  [12, '1, 2, 3, 4, 5, 6, 7, 8, 9, 10…'],
])('a list of %s question numbers is shown as %s', (count, text) => {
  expect(formatQuestionNumbers(Array.from({ length: count }, (_, index) => index + 1))).toBe(text);
});
