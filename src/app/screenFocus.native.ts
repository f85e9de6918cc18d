/** Phones take their screen readers to a new screen themselves. */
export const followFocus = () => undefined;
export const placeFocus = () => undefined;
