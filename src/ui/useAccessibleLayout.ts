import { useSettingsStore } from '#/core/settingsStore';
import { useResponsiveLayout } from './responsive';

/** Whether what stands side by side needs a row of its own: on a narrow screen, or with very large text. */
export function useAccessibleLayout() {
  const { width, fontScale } = useResponsiveLayout();
  const hasLargestText = useSettingsStore(({ textSize }) => textSize === 'extra_large');
  return width < 360 || fontScale >= 1.35 || hasLargestText;
}
