/** Phones scroll by themselves. */
export const enableWheelScrolling = () => undefined;
