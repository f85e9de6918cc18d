import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { clamp, round } from '#/core/numbers';
import { colors } from '#/theme';
import { AppText } from './AppText';

interface ProgressBarProps {
  value: number;
  max?: number;
  color?: string;
  trackColor?: string;
  size?: keyof typeof thicknesses;
  label?: string;
  showValue?: boolean;
  disabled?: boolean;
  loading?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
}

export function ProgressBar({
  value,
  max = 100,
  color: givenColor,
  trackColor,
  size = 'md',
  label,
  showValue = false,
  disabled = false,
  loading = false,
  style,
  accessibilityLabel,
}: ProgressBarProps) {
  useAppColorScheme();
  const color = givenColor ?? colors.primary;
  const full = Math.max(1, max);
  const share = clamp((value / full) * 100, 0, 100);
  const shown = `${round(share)}%`;
  const height = thicknesses[size];
  const shape = { height, borderRadius: height };
  return (
    <View
      accessible
      role="progressbar"
      aria-label={accessibilityLabel ?? `${label || 'Progreso'}: ${shown}`}
      aria-valuemin={0}
      // Phones throw on fractions here.
      aria-valuemax={round(full)}
      aria-valuenow={round(value)}
      style={[{ opacity: disabled ? 0.45 : loading ? 0.68 : 1 }, style]}
    >
      {label || showValue ? (
        <View style={styles.captions}>
          <AppText variant="caption" style={styles.label}>
            {label}
          </AppText>
          {showValue ? (
            <AppText variant="label" color={color}>
              {shown}
            </AppText>
          ) : null}
        </View>
      ) : null}
      <View style={[styles.track, shape, { backgroundColor: trackColor ?? colors.track }]}>
        <View style={[shape, { width: `${loading ? 38 : share}%`, backgroundColor: color }]} />
      </View>
    </View>
  );
}

const thicknesses = { sm: 5, md: 8, lg: 12 };

const styles = StyleSheet.create({
  captions: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8, marginBottom: 7 },
  label: { flexShrink: 1 },
  track: { width: '100%', overflow: 'hidden' },
});
