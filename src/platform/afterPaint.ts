/** A hidden tab never paints: after this time the work goes on anyway. */
const TIMEOUT_MS = 100;

/** Settles once the last change is on the screen, or the page is left. Await it before heavy work in the background. */
export const afterPaint = () =>
  new Promise<void>((done) => {
    setTimeout(done, TIMEOUT_MS);
    requestAnimationFrame(() => setTimeout(done, 0));
    addEventListener('pagehide', () => done(), { once: true });
  });
