import { clearInitialURL } from 'expo-linking';

/** A phone has no address bar and no browser buttons. */
export const openingPlace = () => undefined;
export function showInBrowser() {}
export const followBrowserButtons = () => undefined;

/** The next start opens at the tabs. */
export const forgetPlace = clearInitialURL;
