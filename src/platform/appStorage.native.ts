import { openDatabaseAsync } from 'expo-sqlite';
import { AsyncStorage } from 'expo-sqlite/kv-store';
import type { AppStorage } from './appStorage.types';

let opened: ReturnType<typeof openDatabaseAsync> | undefined;
/** The library's own store, for what its interface lacks. */
async function database() {
  await AsyncStorage.getItem(''); // Makes the table on a new phone.
  opened ??= openDatabaseAsync('ExpoSQLiteStorage');
  return opened;
}

/** A write that begins while a transaction is open fails: "database is locked". */
let writing: Promise<unknown> = Promise.resolve();
function write<T>(work: () => Promise<T>): Promise<T> {
  const run = writing.then(work);
  writing = run.catch(() => undefined); // Told to whoever asked for the write.
  return run;
}

const PUT = 'INSERT INTO storage (key, value) VALUES (?, ?) ON CONFLICT(key) DO UPDATE SET value = excluded.value';
const REMOVE = 'DELETE FROM storage WHERE key = ?';

export const appStorage: AppStorage = {
  getItem: (key) => AsyncStorage.getItem(key),
  setItem: (key, value) => write(() => AsyncStorage.setItem(key, value)),
  removeItem: (key) => write(() => AsyncStorage.removeItem(key)),
  multiSet: (pairs) =>
    write(async () => {
      await (await database()).withExclusiveTransactionAsync(async (transaction) => {
        for (const [key, value] of pairs)
          await (value === null ? transaction.runAsync(REMOVE, key) : transaction.runAsync(PUT, key, value));
      });
    }),
  multiRemove: (keys) => write(() => AsyncStorage.multiRemove([...keys])),
  entries: async (prefix) => {
    const rows = await (await database()).getAllAsync<{ key: string; value: string }>(
      'SELECT key, value FROM storage WHERE key >= ? AND key < ? ORDER BY key',
      prefix,
      `${prefix}\uffff`,
    );
    return rows.map(({ key, value }) => [key, value]);
  },
  multiReplace: async (replacements) => {
    await appStorage.multiSet(replacements.map(({ key, after }) => [key, after]));
    return true;
  },
  getAllKeys: () => AsyncStorage.getAllKeys(),
};

/** A phone runs the app once: nobody else writes. */
export function onWrittenElsewhere(_listener: (keys: readonly string[]) => void) {
  return () => undefined;
}
