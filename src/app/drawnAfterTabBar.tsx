import { type ReactElement, useDeferredValue } from 'react';

/** For the tabs' `screenLayout`: the bar answers at once, and the screen is drawn next without holding up a touch. */
export const drawnAfterTabBar = ({ children }: { children: ReactElement }) => (
  <DrawnAfterTabBar>{children}</DrawnAfterTabBar>
);

const DrawnAfterTabBar = ({ children }: { children: ReactElement }) => useDeferredValue(true, false) && children;
