import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

interface PulseProps extends ViewProps {
  isPulsing: boolean;
}

/** An animation in CSS: a long list of placeholders runs no scripts. */
export const Pulse = ({ isPulsing, style, ...view }: PulseProps) => (
  <View {...view} style={[isPulsing ? styles.pulsing : styles.still, style]} />
);

const styles = StyleSheet.create({
  still: { opacity: 0.65 },
  pulsing: {
    animationKeyframes: { '0%, 100%': { opacity: 0.45 }, '50%': { opacity: 0.9 } },
    animationDuration: '1440ms',
    animationIterationCount: 'infinite',
    animationTimingFunction: 'ease-in-out',
  } as ViewStyle,
});
