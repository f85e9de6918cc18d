import type { Text, View } from 'react-native';

/** Takes keyboard and screen reader to a view, without scrolling. Give it `tabIndex={-1}` and a name. */
export const moveFocus = (view: View | Text) => (view as unknown as HTMLElement).focus({ preventScroll: true });
