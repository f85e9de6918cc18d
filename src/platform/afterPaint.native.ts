/** Settles once the student can see what has just changed: phones draw at the end of each task. */
export const afterPaint = () => new Promise<void>((done) => setTimeout(done, 0));
