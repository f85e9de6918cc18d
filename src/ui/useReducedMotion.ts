import { AccessibilityInfo } from 'react-native';
import { create } from 'zustand';
import { useSettingsStore } from '#/core/settingsStore';

/** One listener for the whole app: in browsers it can't be removed again. */
const useSystemReducesMotion = create(() => false);
const follow = (reduces: boolean) => useSystemReducesMotion.setState(reduces, true);
AccessibilityInfo.addEventListener('reduceMotionChanged', follow);
AccessibilityInfo.isReduceMotionEnabled().then(follow, () => {
  // A system that can't say leaves animations on; the app's own setting still turns them off.
});

/** True when animations are to be left out. */
export function useReducedMotion() {
  const asked = useSettingsStore((state) => state.reduceMotion);
  const system = useSystemReducesMotion();
  return asked || system;
}
