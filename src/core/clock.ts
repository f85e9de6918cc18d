/** The only place where the app asks the device for the time. Rules take the time as an argument. */
export const clock = {
  /** Epoch milliseconds. */
  now: () => Date.now(),
  nowIso: () => new Date(clock.now()).toISOString(),
};

/** The time to store with a change: at least a millisecond after the last one, so that the later change is newer. */
export function timeOfChange(lastChange: string, now: string): string {
  const last = Date.parse(lastChange);
  return last >= Date.parse(now) ? new Date(last + 1).toISOString() : now;
}
