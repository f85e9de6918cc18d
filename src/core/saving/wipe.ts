import { appStorage } from '#/platform/appStorage';
import { startAnew } from '#/platform/startAnew';
import { clock } from '../clock';
import { storageKeys } from '../storageKeys';
import { lastWipe, readWipe, type Wipe } from './lastWipe';
import { inTurn } from './savedParts';

/**
 * Takes off the device what a deleted account has left here, or without one what a guest has, and all that belongs to
 * nobody else. The app opens anew as on the first day. Rejects when the device refuses; otherwise it never ends.
 */
export const wipeDevice = (userId?: string) =>
  inTurn(async () => {
    const wipe: Wipe = { at: clock.nowIso(), isOfAccount: userId !== undefined, userId, isDone: false };
    await patiently(() => appStorage.setItem(storageKeys.wipe, JSON.stringify(wipe)));
    await startAnew();
  });

/** A device that refuses may take it a moment later. */
async function patiently(write: () => Promise<void>, pauses = [100, 500, 2_000]) {
  const [pause, ...later] = pauses;
  try {
    await write();
  } catch (error) {
    if (pause === undefined) throw error;
    await new Promise((done) => setTimeout(done, pause));
    await patiently(write, later);
  }
}

/** Another tab has wiped the device: this one still holds what has to go. */
export const followWipe = () =>
  inTurn(async () => {
    const wipe = await readWipe();
    if (wipe && wipe.at !== lastWipe()) await startAnew();
  });
