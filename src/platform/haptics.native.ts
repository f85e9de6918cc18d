import { ImpactFeedbackStyle, impactAsync, NotificationFeedbackType, notificationAsync } from 'expo-haptics';
import { Platform, Vibration } from 'react-native';
import type { HapticCue, HapticStrength } from './haptics';

/** Milliseconds on Android. A list alternates waiting and vibrating, and begins with a wait. */
const VIBRATION_PATTERNS: Record<HapticCue, Record<HapticStrength, number | number[]>> = {
  correctAnswer: { light: 20, medium: 35, strong: 55 },
  achievement: {
    light: [0, 20, 70, 30],
    medium: [0, 30, 65, 45, 65, 55],
    strong: [0, 45, 55, 60, 55, 75],
  },
};

const IMPACTS = {
  light: ImpactFeedbackStyle.Light,
  medium: ImpactFeedbackStyle.Medium,
  strong: ImpactFeedbackStyle.Heavy,
};

export function playHaptic(cue: HapticCue, strength: HapticStrength) {
  if (Platform.OS === 'android') {
    Vibration.vibrate(VIBRATION_PATTERNS[cue][strength]);
    return;
  }
  const played =
    cue === 'achievement' ? notificationAsync(NotificationFeedbackType.Success) : impactAsync(IMPACTS[strength]);
  played.catch(() => undefined); // A phone without haptics stays still.
}
