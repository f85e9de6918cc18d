import { Linking } from 'react-native';

export async function openUpdate(storePage?: string): Promise<void> {
  if (!storePage) throw new Error('The store has no page for this app');
  await Linking.openURL(storePage);
}
