import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { clock } from './clock';
import { DAY_MS, type DayText, localDayOf, nextLocalMidnight, utcDayOf } from './days';

const today = () => localDayOf(new Date(clock.now()));

/** Today on the student's own calendar. Updates at midnight, or when the app comes back after it. */
export const useLocalDay = (): DayText => useSyncExternalStore(followMidnights, today, today);

const utcToday = () => utcDayOf(clock.nowIso());

/** Today in UTC: streaks count UTC days. */
export const useUtcDay = (): DayText => useSyncExternalStore(followMidnights, utcToday, utcToday);

/** Calls back at local midnight and at UTC midnight. */
function followMidnights(changed: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  const waitForMidnight = () => {
    const now = clock.now();
    const untilMidnight = Math.min(nextLocalMidnight(new Date(now)).getTime() - now, DAY_MS - (now % DAY_MS));
    clearTimeout(timer);
    timer = setTimeout(update, Math.max(1_000, untilMidnight));
  };
  const update = () => {
    changed();
    waitForMidnight();
  };
  waitForMidnight();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') update();
  });
  return () => {
    clearTimeout(timer);
    subscription.remove();
  };
}
