/** A phone leads through its controls by itself. */
export const answerKeys = () => undefined;
