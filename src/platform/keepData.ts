import { isSiteDataBlocked } from './siteData';

const ASKED = 'quillora-asked-to-keep-data';

/** Asks the browser not to clear the student's record when it runs out of space. For when she has one. */
export async function keepData() {
  if (isSiteDataBlocked) return;
  // Firefox asks the student, who has answered then; the others decide by themselves, and may agree another time.
  if (navigator.userAgent.includes('Firefox')) {
    if (localStorage.getItem(ASKED) !== null) return;
    localStorage.setItem(ASKED, '');
  }
  await navigator.storage?.persist?.();
}
