import { AccessibilityInfo, type Text, type View } from 'react-native';

export const moveFocus = (view: View | Text) => AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
