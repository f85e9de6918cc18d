import { createStore, del, delMany, get, keys, promisifyRequest } from 'idb-keyval';
import type { AppStorage } from './appStorage.types';

// Opened at the first use, so that a browser without IndexedDB fails the call and not the start of the app.
let opened: ReturnType<typeof createStore> | undefined;
const database = () => {
  opened ??= createStore('quillora', 'values');
  return opened;
};

const channel = typeof BroadcastChannel === 'undefined' ? undefined : new BroadcastChannel('quillora-storage');

/** Asks for the commit in the same breath: a page that is being left may not live to the next one. */
const write = (pairs: readonly (readonly [key: string, value: string | null])[]) =>
  database()('readwrite', (values) => {
    for (const [key, value] of pairs) value === null ? values.delete(key) : values.put(value, key);
    values.transaction.commit?.();
    return promisifyRequest(values.transaction);
  });

export const appStorage: AppStorage = {
  getItem: async (key) => (await get<string>(key, database())) ?? null,
  setItem: async (key, value) => {
    await write([[key, value]]);
    channel?.postMessage([key]);
  },
  removeItem: async (key) => {
    await del(key, database());
    channel?.postMessage([key]);
  },
  multiSet: async (pairs) => {
    await write(pairs);
    channel?.postMessage(pairs.map(([key]) => key));
  },
  multiRemove: async (removed) => {
    await delMany([...removed], database());
    channel?.postMessage(removed);
  },
  getAllKeys: () => keys<string>(database()),
  entries: (prefix) =>
    database()('readonly', async (values) => {
      const range = IDBKeyRange.bound(prefix, `${prefix}\uffff`);
      const [keys, texts] = await Promise.all([
        promisifyRequest(values.getAllKeys(range)),
        promisifyRequest<string[]>(values.getAll(range)),
      ]);
      return texts.map((text, index) => [String(keys[index]), text]);
    }),
};

/** Calls back with the keys that another tab of the same browser has just written. */
export function onWrittenElsewhere(listener: (keys: readonly string[]) => void) {
  const heard = (event: MessageEvent<readonly string[]>) => listener(event.data);
  channel?.addEventListener('message', heard);
  return () => channel?.removeEventListener('message', heard);
}
