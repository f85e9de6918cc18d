import { type HapticCue, playHaptic } from '#/platform/haptics';
import { useSettingsStore, type VibrationIntensity } from './settingsStore';

export type HapticFeedbackKind = HapticCue;

export const hapticFeedbackService = {
  trigger(kind: HapticFeedbackKind) {
    const { vibrationEnabled, vibrationIntensity } = useSettingsStore.getState();
    if (vibrationEnabled) playHaptic(kind, vibrationIntensity);
  },
  /** A sample for whoever is choosing an intensity, also while vibration is off. */
  preview: (intensity: VibrationIntensity) => playHaptic('correctAnswer', intensity),
};
