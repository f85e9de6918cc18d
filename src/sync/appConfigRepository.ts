import { z } from 'zod';
import { isFirebaseConfigured } from '#/account/firebaseConfig';
import { withinTime } from '#/core/timeLimit';
import { firestore } from './firestore';
import { plain } from './plain';
import { firebaseSyncStorage } from './syncStorage';

const appConfigSchema = z.looseObject({ id: z.string().min(1), dataVersion: z.int().min(1).default(1) });
export type AppConfigDocument = z.infer<typeof appConfigSchema>;

/** What everybody may read about the app itself, signed in or not. */
export const appConfigRepository = {
  /** The device's copy when the cloud doesn't answer or has nothing that can be read; null without one. */
  async getById(id: string): Promise<AppConfigDocument | null> {
    if (!isFirebaseConfigured()) return null;
    const read = await readDocument(id).catch(() => undefined); // Then the copy answers.
    if (read) await firebaseSyncStorage.changeCopies('appConfig', 'public', (known) => ({ ...known, [id]: read }));
    const copies = read ? undefined : await firebaseSyncStorage.getCopies('appConfig', 'public');
    return read ?? appConfigSchema.safeParse(copies?.[id]).data ?? null;
  },
};

async function readDocument(id: string) {
  const { lite, database } = await firestore();
  const snapshot = await withinTime(lite.getDoc(lite.doc(database, 'appConfig', id)));
  return snapshot.exists() ? appConfigSchema.safeParse(plain(id, snapshot.data())).data : undefined;
}
