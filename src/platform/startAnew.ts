import { isSiteDataBlocked } from './siteData';

const MARK = 'quillora-starts-anew';

let isOver = false;
/** If true, nothing that this page still holds may be saved. */
export const isStartingAnew = () => isOver;

/** Restarts the app and drops what is unsaved. The promise never settles. */
export function startAnew(): Promise<never> {
  isOver = true;
  if (!isSiteDataBlocked) sessionStorage.setItem(MARK, '');
  window.location.replace('/');
  return new Promise(() => {});
}

/** Whether `startAnew` has just restarted this tab. True at the first call only. */
export function hasStartedAnew(): boolean {
  if (isSiteDataBlocked) return false;
  const hasMark = sessionStorage.getItem(MARK) !== null;
  sessionStorage.removeItem(MARK);
  return hasMark;
}

/** Reloads the page as the student could: unsaved changes are left for the next start. */
export const reopen = () => window.location.reload();

/** Reloads the app at its first screen, for the next student. Unsaved changes are left for the one who made them. */
export function openAnew(): Promise<never> {
  window.location.replace('/');
  return new Promise(() => {});
}
