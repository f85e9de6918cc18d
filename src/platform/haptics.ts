export type HapticCue = 'correctAnswer' | 'achievement';
export type HapticStrength = 'light' | 'medium' | 'strong';

/** A browser plays no cues. */
export function playHaptic(_cue: HapticCue, _strength: HapticStrength) {}
