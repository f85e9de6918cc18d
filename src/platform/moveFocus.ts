import type { Text, View } from 'react-native';

/** Takes keyboard and screen reader to a view, without scrolling. Give it a name. */
export function moveFocus(view: View | Text) {
  const element = view as unknown as HTMLElement;
  if (element.tabIndex < 0) element.tabIndex = -1; // A text takes no focus otherwise.
  element.focus({ preventScroll: true });
}
