/** Phones take their screen readers to a new screen themselves. */
export const trackFocus = () => undefined;
export const focusCurrentScreen = () => undefined;
