import { AccessibilityInfo } from 'react-native';
import { create } from 'zustand';
import { useSettingsStore } from '#/core/settingsStore';

/** One listener for the whole app: in browsers it can't be removed again. */
const useSystemReducesMotion = create(() => false);
const setSystemReducesMotion = (reduces: boolean) => useSystemReducesMotion.setState(reduces, true);
AccessibilityInfo.addEventListener('reduceMotionChanged', setSystemReducesMotion);
AccessibilityInfo.isReduceMotionEnabled().then(setSystemReducesMotion, () => {
  // If the system's setting can't be read, animations stay on unless the app's own setting turns them off.
});

/** True when animations are to be left out. */
export function useReducedMotion() {
  const asked = useSettingsStore((state) => state.reduceMotion);
  const system = useSystemReducesMotion();
  return asked || system;
}
