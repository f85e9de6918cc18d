/** The link that started the app, known without waiting. */
export { getLinkingURL as launchLink } from 'expo-linking';
