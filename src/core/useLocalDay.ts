import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { clock } from './clock';
import { type DayText, localDayOf, utcDayOf } from './days';

const MINUTE_MS = 60_000;

/** What `read` says now. It is asked again every minute, and when the app comes back. */
export const useEveryMinute = <Value extends string>(read: () => Value): Value =>
  useSyncExternalStore(followMinutes, read, read);

/** Today on the student's own calendar. */
export const useLocalDay = (): DayText => useEveryMinute(localToday);
const localToday = () => localDayOf(new Date(clock.now()));

/** Today in UTC: streaks count UTC days. */
export const useUtcDay = (): DayText => useEveryMinute(utcToday);
const utcToday = () => utcDayOf(clock.nowIso());

/**
 * Calls back at the beginning of every minute, so also at each midnight. Waiting for midnight itself would take too long
 * on a computer that sleeps meanwhile, or whose clock is corrected.
 */
function followMinutes(changed: () => void) {
  let timer: ReturnType<typeof setTimeout>;
  const waitForMinute = () => {
    clearTimeout(timer);
    timer = setTimeout(update, MINUTE_MS - (clock.now() % MINUTE_MS));
  };
  const update = () => {
    changed();
    waitForMinute();
  };
  waitForMinute();
  const subscription = AppState.addEventListener('change', (state) => {
    if (state === 'active') update();
  });
  return () => {
    clearTimeout(timer);
    subscription.remove();
  };
}
