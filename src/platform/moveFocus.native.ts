import { AccessibilityInfo, type View } from 'react-native';

export const moveFocus = (view: View) => AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
