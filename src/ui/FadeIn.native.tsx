import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import type { FadeInProps } from './FadeIn';
import { useReducedMotion } from './useReducedMotion';

export function FadeIn({ duration, delay = 0, drop = 0, slide = 0, leaves = false, style, ...view }: FadeInProps) {
  const reducesMotion = useReducedMotion();
  const [shown] = useState(() => new Animated.Value(reducesMotion || leaves ? 1 : 0));
  useEffect(() => {
    const animation = Animated.timing(shown, { toValue: leaves ? 0 : 1, duration, delay, useNativeDriver: true });
    animation.start();
    return () => animation.stop();
  }, [shown, duration, delay, leaves]);
  const from = (distance: number) => shown.interpolate({ inputRange: [0, 1], outputRange: [distance, 0] });
  const transform = [{ translateX: from(slide) }, { translateY: from(-drop) }];
  return <Animated.View {...view} style={[style, { opacity: shown, transform }]} />;
}
