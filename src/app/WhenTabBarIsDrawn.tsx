import { type ReactElement, useDeferredValue } from 'react';

/** Draws its content only once the tab bar is on the screen, so that the bar comes and answers at once. */
export const WhenTabBarIsDrawn = ({ children }: { children: ReactElement }) =>
  useDeferredValue(true, false) && children;
