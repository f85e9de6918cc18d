import { AccessibilityInfo } from 'react-native';
import { create } from 'zustand';
import { useSettingsStore } from '#/core/settingsStore';

/** Asked and followed once for the whole app: browsers can't take such listeners off one by one. */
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
