/** The link that opened the app, read synchronously. */
export { getLinkingURL as launchLink } from 'expo-linking';
