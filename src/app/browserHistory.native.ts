import { clearInitialURL } from 'expo-linking';

/** A phone has no address to show and no buttons of its own to follow. */
export const openingPlace = () => undefined;
export function showInBrowser() {}
export const followBrowserButtons = () => undefined;

/** The next start opens at the tabs. */
export const forgetPlace = clearInitialURL;
