/** The only place where the app asks the device for the time. Rules take the time as an argument. */
export const clock = {
  /** Epoch milliseconds. */
  now: () => Date.now(),
  nowIso: () => new Date(clock.now()).toISOString(),
};
