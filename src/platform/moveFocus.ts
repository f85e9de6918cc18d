import type { Text, View } from 'react-native';

/** Moves the focus of keyboard and screen reader to a view, without scrolling. The view needs an accessible name. */
export function moveFocus(view: View | Text) {
  const element = view as unknown as HTMLElement;
  if (element.tabIndex < 0) element.tabIndex = -1; // Otherwise a text can't get the focus.
  element.focus({ preventScroll: true });
}
