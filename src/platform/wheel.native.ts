/** Phones scroll by themselves. */
export const answerWheel = () => undefined;
