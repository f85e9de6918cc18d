import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { clock } from './clock';
import { type DayText, localDayOf, nextLocalMidnight } from './days';

const today = () => localDayOf(new Date(clock.now()));

/** The student's own day, also when the app stays open over midnight or sleeps through it. */
export const useLocalDay = (): DayText => useSyncExternalStore(followDay, today, today);

function followDay(changed: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  const waitForMidnight = () => {
    const now = clock.now();
    clearTimeout(timer);
    timer = setTimeout(look, Math.max(1_000, nextLocalMidnight(new Date(now)).getTime() - now));
  };
  const look = () => {
    changed();
    waitForMidnight();
  };
  waitForMidnight();
  const returns = AppState.addEventListener('change', (state) => {
    if (state === 'active') look();
  });
  return () => {
    clearTimeout(timer);
    returns.remove();
  };
}
