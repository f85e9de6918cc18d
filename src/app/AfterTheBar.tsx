import { type ReactElement, useDeferredValue } from 'react';

/** For the tabs' `screenLayout`: the bar answers at once, and the screen is drawn next without holding up a touch. */
export const afterTheBar = ({ children }: { children: ReactElement }) => <AfterTheBar>{children}</AfterTheBar>;

const AfterTheBar = ({ children }: { children: ReactElement }) => useDeferredValue(true, false) && children;
