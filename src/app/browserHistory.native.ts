import { clearInitialURL } from 'expo-linking';

/** A phone has no address bar and no browser buttons. */
export const initialNavigationState = () => undefined;
export function updateBrowserHistory() {}
export const followBrowserButtons = () => undefined;

/** Makes the next start open the tabs. */
export const forgetNavigationState = clearInitialURL;
