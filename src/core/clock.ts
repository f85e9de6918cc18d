/** The only place where the app asks the device for the time. Rules take the time as an argument. */
export const clock = {
  /** Epoch milliseconds. */
  now: () => Date.now(),
  nowIso: () => new Date(clock.now()).toISOString(),
};

/** When a record changed. Two changes may fall within a millisecond: the second still has to be the newer one. */
export function timeOfChange(lastChange: string, now: string): string {
  const last = Date.parse(lastChange);
  return last >= Date.parse(now) ? new Date(last + 1).toISOString() : now;
}
