import { AsyncStorage } from 'expo-sqlite/kv-store';
import type { AppStorage } from './appStorage.types';

export const appStorage: AppStorage = {
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, value) => AsyncStorage.setItem(key, value),
  removeItem: async (key) => {
    await AsyncStorage.removeItem(key);
  },
  multiSet: (pairs) => AsyncStorage.multiSet(pairs.map(([key, value]) => [key, value])),
  multiRemove: (keys) => AsyncStorage.multiRemove([...keys]),
  getAllKeys: () => AsyncStorage.getAllKeys(),
};

/** A phone runs the app once: nobody else writes. */
export function onWrittenElsewhere(_listener: (keys: readonly string[]) => void) {
  return () => undefined;
}
