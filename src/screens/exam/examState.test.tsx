import { act, renderHook } from '@testing-library/react-native';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { aQuestion } from '#/testing/studyExamples';
import { useCurrentQuestion } from './examState';

test('an exam shows the same question on two devices if only one still has the withdrawn questions', async () => {
  await useExamSessionStore.whenLoaded();
  const questionIds = ['a', 'b', 'c', 'd'];
  const { createSession } = useExamSessionStore.getState();
  const { id: sessionId } = createSession({ mode: 'full', subjectIds: ['m1'], questionIds, durationMinutes: 80 });
  const shownOf = async (ids: string[]) => {
    const questions = ids.map((id) => aQuestion({ id }));
    return (await renderHook(() => useCurrentQuestion({ sessionId, questions }))).result;
  };
  const [here, elsewhere] = [await shownOf(['b', 'd']), await shownOf(questionIds)];
  expect(here.current).toMatchObject({ position: 0, question: { id: 'b' } });
  await act(() => here.current.goTo(1));
  for (const { current } of [here, elsewhere]) expect(current.question.id).toBe('d');
});
