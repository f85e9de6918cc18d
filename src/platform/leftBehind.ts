import type { Replacement } from './appStorage.types';
import { isStartingAnew } from './startAnew';

/**
 * A browser drops the write of a page that ends while another tab's transaction is in its way. What a page that is being
 * left hasn't written is kept here, in the same breath, for whoever opens the app next or still has it open.
 */
const PREFIX = 'quillora-left-behind:';

type Writes = readonly (readonly Replacement[])[];

/** True when the page that is being left has to write nothing more. */
export function leaveBehind(writes: Writes): boolean {
  if (isStartingAnew()) return true;
  if (writes.flat().length === 0) return false;
  try {
    localStorage.setItem(`${PREFIX}${Date.now()}-${Math.random()}`, JSON.stringify(writes));
    return true;
  } catch {
    return false; // The browser has no room for it, or the student doesn't allow it.
  }
}

/** Hands over what pages have left behind, the oldest first. What the device refuses stays for the next start. */
export async function takeUp(write: (replacements: readonly Replacement[]) => Promise<unknown>) {
  try {
    const keys = Object.keys(localStorage).filter((key) => key.startsWith(PREFIX));
    const takings = keys.sort().map(async (key) => {
      const writes: Writes = JSON.parse(localStorage.getItem(key) ?? '[]');
      await Promise.all(writes.map(write));
      localStorage.removeItem(key);
    });
    await Promise.allSettled(takings);
  } catch {} // The student allows no such storage.
}

export const onLeftBehind = (listener: () => void) =>
  addEventListener('storage', ({ key, newValue }) => {
    if (key?.startsWith(PREFIX) && newValue !== null) listener();
  });
