import type { Pairs } from './appStorage.types';
import { isStartingAnew } from './startAnew';

/**
 * A browser drops the write of a page that ends while another tab's transaction is in its way. What a page that is being
 * left hasn't written is kept here, in the same breath, for whoever opens the app next or still has it open.
 */
const KEY = 'quillora-left-behind';

/** False when the browser has no room for it, or the student doesn't allow it. */
export function leaveBehind(pairs: Pairs): boolean {
  if (pairs.length === 0 || isStartingAnew()) return true;
  try {
    const earlier = JSON.parse(localStorage.getItem(KEY) ?? '[]');
    localStorage.setItem(KEY, JSON.stringify([...earlier, ...pairs]));
    return true;
  } catch {
    return false;
  }
}

/** Hands over what other pages have left behind. What can't be written stays for the next start. */
export async function takeUp(write: (pairs: Pairs) => Promise<void>) {
  try {
    const text = localStorage.getItem(KEY);
    if (text === null) return;
    await write(JSON.parse(text));
    if (localStorage.getItem(KEY) === text) localStorage.removeItem(KEY); // Else another page has left more.
  } catch {}
}

export const onLeftBehind = (listener: () => void) =>
  addEventListener('storage', ({ key, newValue }) => {
    if (key === KEY && newValue !== null) listener();
  });
