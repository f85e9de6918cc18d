import { useSettingsStore } from '#/core/settingsStore';
import { useResponsiveLayout } from './responsive';

/** Whether texts need more room than usual, by the app's own text size or the system's. */
export function useHasLargeText() {
  const { fontScale } = useResponsiveLayout();
  const textSize = useSettingsStore((state) => state.textSize);
  return fontScale >= 1.2 || textSize !== 'normal';
}
