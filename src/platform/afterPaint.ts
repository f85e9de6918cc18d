/** Nothing is painted in a tab that nobody sees. */
const LONGEST_MS = 100;

/** Settles once the student can see what has just changed, or leaves. Heavy work that nobody waits for comes after it. */
export const afterPaint = () =>
  new Promise<void>((done) => {
    setTimeout(done, LONGEST_MS);
    requestAnimationFrame(() => setTimeout(done, 0));
    addEventListener('pagehide', () => done(), { once: true });
  });
