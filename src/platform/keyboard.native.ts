/** Phones handle these keys by themselves. */
export const enableKeyboardNavigation = () => undefined;
