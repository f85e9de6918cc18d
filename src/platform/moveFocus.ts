import type { View } from 'react-native';

/** Takes keyboard and screen reader to a view, without scrolling. Give it `tabIndex={-1}` and a name. */
export const moveFocus = (view: View) => (view as unknown as HTMLElement).focus({ preventScroll: true });
