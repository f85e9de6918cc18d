import type { Question } from '../questions/questionSchema';
import { practiceQuestions, subjectAndTopicOf } from './practiceQuestions';

const question = (id: string, subjectId = 'm1', topic = 'Álgebra') => ({ id, subjectId, topic }) as Question;
const loaded = ['a', 'b', 'c', 'd', 'e', 'f'].map((id) => question(id));

test.each([
  ['has the first five questions if it asks for nothing', undefined, 'abcde'],
  ['has the first questions if its list is empty', { questionIds: [], questionCount: 3 }, 'abc'],
  ['has only the question that it asks for', { questionId: 'd' }, 'd'],
  [
    'has the questions of its list, in the same order',
    { questionIds: ['f', 'gone', 'b', 'a'], questionCount: 4 },
    'fba',
  ],
])('a practice %s', (_name, wanted, expected) => {
  expect(
    practiceQuestions(loaded, wanted)
      .map(({ id }) => id)
      .join(''),
  ).toBe(expected);
});

test.each([
  ['one topic', { subjectId: 'm1', topic: 'Álgebra' }, [question('a'), question('b')]],
  ['several topics', { subjectId: 'm1' }, [question('a'), question('b', 'm1', 'Números')]],
  ['several subjects', null, [question('a'), question('b', 'm2')]],
])('a practice of %s has the subject and topic %j', (_name, expected, questions) => {
  expect(subjectAndTopicOf(questions)).toEqual(expected);
});
