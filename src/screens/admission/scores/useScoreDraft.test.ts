import { act, renderHook } from '@testing-library/react-native';
import { profile, score } from '#/admission/engine/fixtures';
import { useScoreDraft } from './useScoreDraft';

test('a typed score stays while another device saves others, until it is saved itself', async () => {
  const opened = profile({ scores: [score('nem', 700), score('ranking', 710)] });
  const { result, rerender } = await renderHook((current: typeof opened) => useScoreDraft(current, 2027), {
    initialProps: opened,
  });
  const values = () => result.current.draft.scores.flatMap(({ value }) => value ?? []);
  await act(async () => result.current.edit({ type: 'typed', factor: 'nem', value: 725 }));
  await rerender(profile({ scores: [score('nem', 700), score('ranking', 760)] }));
  expect(values()).toEqual([725, 760]);

  await act(async () => result.current.settle());
  await rerender(profile({ scores: [score('nem', 725), score('ranking', 760)] }));
  expect(values()).toEqual([725, 760]);
  expect(result.current.draft.edited).toEqual([]);
});
