/** A device that has not answered by then must not keep the student out; its answer is still used when it comes. */
export const DEVICE_PATIENCE_MS = 8_000;

/** Something that comes once: to be waited for, asked about and told. With a patience it comes by itself at the latest. */
export function aMoment(patienceMs?: number) {
  let isPast = false;
  let settle = () => {};
  const coming = new Promise<void>((done) => {
    settle = done;
  });
  const hasCome = () => {
    clearTimeout(timer);
    isPast = true;
    settle();
  };
  const timer = patienceMs === undefined ? undefined : setTimeout(hasCome, patienceMs);
  return { isPast: () => isPast, when: () => coming, hasCome };
}
