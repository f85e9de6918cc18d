/** A device that has not answered by then must not keep the student out; its answer is still used when it comes. */
export const DEVICE_PATIENCE_MS = 8_000;

/** A promise that is settled from outside. With a patience it settles by itself at the latest. */
export function deferred(patienceMs?: number) {
  let isSettled = false;
  let resolve = () => {};
  const promise = new Promise<void>((done) => {
    resolve = done;
  });
  const settle = () => {
    clearTimeout(timer);
    isSettled = true;
    resolve();
  };
  const timer = patienceMs === undefined ? undefined : setTimeout(settle, patienceMs);
  return { isSettled: () => isSettled, whenSettled: () => promise, settle };
}
