import { z } from 'zod';
import { appStorage } from '#/platform/appStorage';
import { withLock } from '#/platform/lock';
import { showAlert } from '#/platform/showAlert';
import { hasStartedAnew } from '#/platform/startAnew';
import { textOfOwners } from '../recordsByOwner';
import { storageKeys } from '../storageKeys';

const wipeSchema = z.object({
  at: z.string(),
  /** Whether an account was deleted, or what a guest had here. */
  isOfAccount: z.boolean(),
  /** Of an account, until all of it has gone. */
  userId: z.string().optional(),
  isDone: z.boolean(),
});
export type Wipe = z.infer<typeof wipeSchema>;

let last: Wipe | undefined;
/** When this device was emptied last, as this run of the app knows it: what is older is not for who is here now. */
export const lastWipe = () => last?.at;
/** What lies under the wipe's key as long as there hasn't been another one. */
export const lastWipeText = () => (last ? textOf(last) : null);

const textOf = ({ at, isOfAccount }: Wipe) => JSON.stringify({ at, isOfAccount, isDone: true });

export async function readWipe(): Promise<Wipe | undefined> {
  const text = await appStorage.getItem(storageKeys.wipe);
  return text === null ? undefined : wipeSchema.parse(JSON.parse(text));
}

/**
 * What one run of the app was asked for the next one does, first of all: nothing is left then that could still write.
 * True when the device has just been emptied.
 */
export async function finishWipe(): Promise<boolean> {
  last = await readWipe();
  if (!last) return false;
  const { isDone, isOfAccount } = last;
  if (!hasStartedAnew() && isDone) return false;
  await withLock(storageKeys.wipe, async () => {
    const wipe = await readWipe();
    if (wipe && !wipe.isDone) await empty(wipe); // Else another tab was quicker.
  });
  showAlert(isOfAccount ? 'Cuenta eliminada' : 'Datos eliminados', 'La información local fue borrada correctamente.');
  return true;
}

/** All at once. What other accounts keep on the device stays. */
async function empty(wipe: Wipe) {
  const keys = await appStorage.getAllKeys();
  const others = accountsIn(keys).filter((account) => account !== wipe.userId);
  const isOthers = (name: string) => name.split(':').some((part) => others.includes(part));
  const emptied = keys
    .filter((key) => !isOthers(key))
    .map(async (key) => [key, textOfOwners(await appStorage.getItem(key), isOthers)] as const);
  await appStorage.multiSet([...(await Promise.all(emptied)), [storageKeys.wipe, textOf(wipe)]]);
}

/** Whoever has been at the device with an account has notices of their own, and in earlier versions a study record. */
const accountsIn = (keys: readonly string[]) =>
  keys.flatMap((key) => {
    const [store = '', name = ''] = key.split(':');
    const isOwn = store === storageKeys.study || store === storageKeys.notifications;
    return isOwn && !/^(unreadable|v\d+|)$/.test(name) ? [name] : [];
  });
