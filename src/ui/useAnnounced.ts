import { useEffect } from 'react';
import { AccessibilityInfo, Platform } from 'react-native';

/** Says a text whenever it changes, where `aria-live` does nothing: on iOS. Give the view `aria-live` all the same. */
export function useAnnounced(text: string | undefined) {
  useEffect(() => {
    if (Platform.OS === 'ios' && text) AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
  }, [text]);
}
