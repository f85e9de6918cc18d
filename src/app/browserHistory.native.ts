import { clearInitialURL } from 'expo-linking';

/** A phone has no address bar and no browser buttons. */
export const initialNavigationState = () => undefined;
export function updateBrowserHistory() {}
export const followBrowserButtons = () => undefined;

/** The next start opens at the tabs. */
export const forgetNavigationState = clearInitialURL;
