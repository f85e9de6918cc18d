import { anAnswer } from '#/testing/studyExamples';
import { studyFigures } from './studyFigures';

test('totals count every answer, also several to the same question', () => {
  const answer = (questionId: string, correct: boolean, activeSeconds?: number) =>
    anAnswer({ questionId, correct, activeSeconds });
  const answers = [
    answer('twice wrong, then right', false, 100),
    answer('twice wrong, then right', false, 50),
    answer('twice wrong, then right', true),
    answer('always right', true),
  ];
  expect(studyFigures({ answers })).toEqual({
    questionCount: 4,
    accuracy: 50,
    studiedMinutes: 3,
  });
});
