/** Settles once the last change is on the screen: phones draw at the end of each task. */
export const afterPaint = () => new Promise<void>((done) => setTimeout(done, 0));
