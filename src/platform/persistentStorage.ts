import { isSiteDataBlocked } from './siteData';

const ASKED = 'quillora-asked-to-keep-data';

/** Asks the browser not to clear the student's record when space runs out. Call it once she has a record. */
export async function requestPersistentStorage() {
  if (isSiteDataBlocked) return;
  // Firefox asks the student: once is enough. Other browsers decide by themselves, and may agree at a later call.
  if (navigator.userAgent.includes('Firefox')) {
    if (localStorage.getItem(ASKED) !== null) return;
    localStorage.setItem(ASKED, '');
  }
  await navigator.storage?.persist?.();
}
