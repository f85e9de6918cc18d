import { navigationRef } from '#/routes/navigationRef';
import { startScreen } from '#/ui/screenStart';

interface OpenScreen {
  key: string;
  /** What was in use there when the student went on. */
  opener?: HTMLElement;
}

let trail: OpenScreen[] = [];
let inUse: HTMLElement | undefined;

const noteFocus = ({ target }: FocusEvent) => {
  inUse = target as HTMLElement;
};

export function followFocus() {
  document.addEventListener('focusin', noteFocus);
  return () => document.removeEventListener('focusin', noteFocus);
}

const isShown = (element: HTMLElement) => element.isConnected && element.getClientRects().length > 0;

/**
 * Call it after every change of the navigation state: on a new screen the student begins at its start, and back on one
 * where she left it. A tab of the bar keeps the focus, and nothing takes it when the app opens.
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
  if (!left || document.activeElement?.closest('[role="tab"]')) return;
  if (opener && isShown(opener)) opener.focus({ preventScroll: true });
  else startScreen();
}
