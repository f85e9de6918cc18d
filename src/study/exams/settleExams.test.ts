import { changeStudent } from '#/core/student';
import { anAnswer, aQuestion } from '../fixtures';
import type { Question } from '../questions/questionSchema';
import { useStudyStore } from '../record/studyStore';
import { useExamSessionStore } from './examSessionStore';
import { settleExams } from './settleExams';

let mockQuestions: Promise<Question[]>;
jest.mock('../questions/questionRepository', () => ({ getQuestions: () => mockQuestions }));

const { createSession, dispatch } = useExamSessionStore.getState();

/** An exam that ran out on two devices, joined: its result is still to be worked out. */
function joinedExam() {
  const { id, endsAt } = createSession({
    mode: 'mini',
    subjectIds: ['m1'],
    questionIds: ['a', 'b'],
    durationMinutes: 1,
  });
  dispatch(id, { type: 'ANSWER', questionId: 'a', selectedIndex: 0 });
  dispatch(id, { type: 'ANSWER', questionId: 'b', selectedIndex: 0 });
  dispatch(id, { type: 'SUBMIT', status: 'expired' });
  useStudyStore.getState().recordAnswer(anAnswer({ questionId: 'a', answeredAt: endsAt, examSessionId: id }));
  return id;
}

test('the exams of a student who leaves while the questions load stay out of the next record', async () => {
  await changeStudent({ userId: 'ana', email: null, displayName: null });
  joinedExam();
  let load = (_questions: Question[]) => {};
  mockQuestions = new Promise((done) => {
    load = done;
  });
  const settling = settleExams();
  await changeStudent(null);
  load([aQuestion({ id: 'a' }), aQuestion({ id: 'b' })]);
  await settling;
  expect(useStudyStore.getState().answers).toEqual([]);
  expect(useExamSessionStore.getState().results).toEqual({});
});

test('an answer stays when its question has been withdrawn since', async () => {
  await changeStudent({ userId: 'bea', email: null, displayName: null });
  joinedExam();
  mockQuestions = Promise.resolve([aQuestion({ id: 'b' })]);
  await settleExams();
  expect(useStudyStore.getState().answers.map(({ questionId }) => questionId)).toEqual(['a', 'b']);
});
