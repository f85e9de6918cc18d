import { type HapticCue, playHaptic } from '#/platform/haptics';
import { useSettingsStore, type VibrationIntensity } from './settingsStore';

export type HapticFeedbackKind = HapticCue;

export const hapticFeedbackService = {
  trigger(kind: HapticFeedbackKind) {
    const { vibrationEnabled, vibrationIntensity } = useSettingsStore.getState();
    if (vibrationEnabled) playHaptic(kind, vibrationIntensity);
  },
  /** Plays a sample while the student chooses an intensity, even if vibration is off. */
  preview: (intensity: VibrationIntensity) => playHaptic('correctAnswer', intensity),
};
