import { isSiteDataBlocked } from './siteData';

const MARK = 'quillora-starts-anew';

let isOver = false;
/** What this run still knows may not outlive it then. */
export const isStartingAnew = () => isOver;

/** Ends this run of the app with all that it remembers, and opens the app again. Nothing that waits for it goes on. */
export function startAnew(): Promise<never> {
  isOver = true;
  if (!isSiteDataBlocked) sessionStorage.setItem(MARK, '');
  window.location.replace('/');
  return new Promise(() => {});
}

/** Whether this tab has just started anew, when another one may have done already what that was for. Says so once. */
export function hasStartedAnew(): boolean {
  if (isSiteDataBlocked) return false;
  const hasMark = sessionStorage.getItem(MARK) !== null;
  sessionStorage.removeItem(MARK);
  return hasMark;
}

/** What a reload does: nothing is over, the app only tries again. */
export const reopen = () => window.location.reload();

/** The same for somebody else, who begins at the first screen. What is unsaved is left to whom it belongs to. */
export function openAnew(): Promise<never> {
  window.location.replace('/');
  return new Promise(() => {});
}
