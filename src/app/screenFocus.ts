import { navigationRef } from '#/routes/navigationRef';
import { startScreen } from '#/ui/screenStart';

interface OpenScreen {
  key: string;
  /** The element that was last focused there before another screen opened. */
  opener?: HTMLElement;
}

let trail: OpenScreen[] = [];
let inUse: HTMLElement | undefined;

/** A dialog or sheet. While it is there it holds the focus, also when it is closing together with its screen. */
const OPEN_WINDOW = '[aria-modal="true"]';

function noteFocus({ target }: FocusEvent) {
  const element = target as HTMLElement;
  if (!element.closest(OPEN_WINDOW)) inUse = element;
}

export function followFocus() {
  document.addEventListener('focusin', noteFocus);
  return () => document.removeEventListener('focusin', noteFocus);
}

const isShown = (element: HTMLElement) => element.isConnected && element.getClientRects().length > 0;

/** An element that was replaced meanwhile is found by its label. */
function foundAgain(opener: HTMLElement) {
  const name = opener.getAttribute('aria-label');
  const namesakes = name ? document.querySelectorAll<HTMLElement>(`[aria-label="${CSS.escape(name)}"]`) : [];
  return [opener, ...namesakes].find(isShown);
}

const LOOK_AGAIN_MS = 50;
let placing: ReturnType<typeof setTimeout> | undefined;

function place(opener: HTMLElement | undefined) {
  if (document.querySelector(OPEN_WINDOW)) {
    placing = setTimeout(() => place(opener), LOOK_AGAIN_MS);
    return;
  }
  const element = opener && foundAgain(opener);
  if (element) element.focus({ preventScroll: true });
  else startScreen();
}

/**
 * Call it after every change of the navigation state. It focuses the start of a new screen, or on an earlier one the
 * element that was last in use. It leaves the focus on a tab of the tab bar, and alone when the app opens.
 */
export function placeFocus() {
  const route: { key: string; name: string } | undefined = navigationRef.getCurrentRoute();
  const left = trail.at(-1);
  const isLoading = route?.name === 'Main' || route?.name === 'Auth'; // their own screens are still to come
  if (!route || isLoading || route.key === left?.key) return;

  const returned = trail.findIndex(({ key }) => key === route.key);
  const opener = trail[returned]?.opener;
  if (left) left.opener = inUse;
  trail = returned < 0 ? [...trail, { key: route.key }] : trail.slice(0, returned + 1);
  clearTimeout(placing);
  if (left && !document.activeElement?.closest('[role="tab"]')) place(opener);
}
