import { useEffect, useState } from 'react';
import { Animated, type ViewProps } from 'react-native';

interface PulseProps extends ViewProps {
  isPulsing: boolean;
}

export function Pulse({ isPulsing, style, ...view }: PulseProps) {
  const [opacity] = useState(() => new Animated.Value(DIM));
  useEffect(() => {
    if (!isPulsing) {
      opacity.setValue(0.65);
      return;
    }
    opacity.setValue(DIM);
    const fade = (toValue: number) => Animated.timing(opacity, { toValue, duration: 720, useNativeDriver: true });
    const loop = Animated.loop(Animated.sequence([fade(0.9), fade(DIM)]));
    loop.start();
    return () => loop.stop();
  }, [isPulsing, opacity]);
  return <Animated.View {...view} style={[{ opacity }, style]} />;
}

const DIM = 0.45;
