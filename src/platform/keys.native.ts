/** Phones handle these keys by themselves. */
export const answerKeys = () => undefined;
