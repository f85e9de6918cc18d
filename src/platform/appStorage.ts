import { createStore, del, delMany, get, set, setMany } from 'idb-keyval';
import type { AppStorage } from './appStorage.types';

// Opened at the first use, so that a browser without IndexedDB fails the call and not the start of the app.
let opened: ReturnType<typeof createStore> | undefined;
const database = () => {
  opened ??= createStore('quillora', 'values');
  return opened;
};

const channel = typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel('quillora-storage');

export const appStorage: AppStorage = {
  getItem: async (key) => (await get<string>(key, database())) ?? null,
  setItem: async (key, value) => {
    await set(key, value, database());
    channel?.postMessage([key]);
  },
  removeItem: async (key) => {
    await del(key, database());
    channel?.postMessage([key]);
  },
  multiSet: async (pairs) => {
    await setMany(
      pairs.map(([key, value]) => [key, value]),
      database(),
    );
    channel?.postMessage(pairs.map(([key]) => key));
  },
  multiRemove: async (keys) => {
    await delMany([...keys], database());
    channel?.postMessage(keys);
  },
};

/** Calls back with the keys that another tab of the same browser has just written. */
export function onWrittenElsewhere(listener: (keys: readonly string[]) => void) {
  const heard = (event: MessageEvent<readonly string[]>) => listener(event.data);
  channel?.addEventListener('message', heard);
  return () => channel?.removeEventListener('message', heard);
}
