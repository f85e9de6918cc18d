import { View, type ViewProps, type ViewStyle } from 'react-native';
import { useReducedMotion } from './useReducedMotion';

export interface FadeInProps extends ViewProps {
  /** In milliseconds, as is the delay. */
  duration: number;
  delay?: number;
  /** Points that it comes down while it appears; it rises when they are negative. */
  drop?: number;
  /** Points that it comes in from the right; from the left when they are negative. */
  slide?: number;
  /** Disappears that way instead, and stays away. */
  leaves?: boolean;
}

/** Appears softly when it is mounted, and at once when animations are to be left out. The browser animates it by itself. */
export function FadeIn({ duration, delay = 0, drop = 0, slide = 0, leaves = false, style, ...view }: FadeInProps) {
  const appearing = {
    animationKeyframes: { from: { opacity: 0, transform: `translate(${slide}px, ${-drop}px)` } },
    animationDuration: `${duration}ms`,
    animationDelay: `${delay}ms`,
    animationDirection: leaves ? 'reverse' : 'normal',
    animationFillMode: leaves ? 'forwards' : 'backwards',
  } as ViewStyle;
  return <View {...view} style={[style, useReducedMotion() ? null : appearing]} />;
}
