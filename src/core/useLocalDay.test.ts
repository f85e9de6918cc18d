import { act, renderHook } from '@testing-library/react-native';
import { useLocalDay, useUtcDay } from './useLocalDay';

test.each([
  [useLocalDay, '2026-09-05', '2026-09-06'],
  [useUtcDay, '2026-09-06', '2026-09-06'],
])('the day is right at midnight, and a minute after a computer wakes up', async (useDay, evening, morning) => {
  jest.useFakeTimers({ now: new Date('2026-09-05T23:58:00-04:00') }); // In Chile, this midnight is followed by 01:00.
  const { result } = await renderHook(useDay);
  expect(result.current).toBe(evening);
  await act(async () => jest.advanceTimersByTime(2 * 60_000));
  expect(result.current).toBe(morning);
  jest.setSystemTime(new Date('2026-09-08T08:00:00-03:00')); // Timers stand still while it sleeps.
  await act(async () => jest.advanceTimersByTime(60_000));
  expect(result.current).toBe('2026-09-08');
  jest.useRealTimers();
});
