import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { radii, spacing } from '#/theme';
import { AppCard, type AppCardProps } from './AppCard';
import { AppText } from './AppText';
import { type Tone, toneColors } from './tones';

interface StatCardProps extends Pick<AppCardProps, 'size' | 'loading' | 'disabled'> {
  label: string;
  value: string | number;
  helper?: string;
  icon?: ReactNode;
  tone?: Tone;
  style?: StyleProp<ViewStyle>;
}

export function StatCard({ label, value, helper, icon, tone = 'blue', style, ...card }: StatCardProps) {
  useAppColorScheme();
  const { base, soft } = toneColors(tone);
  return (
    <AppCard
      {...card}
      variant="outline"
      accessibilityLabel={`${label}: ${value}${helper ? `. ${helper}` : ''}`}
      style={[styles.card, style]}
    >
      {icon ? <View style={[styles.icon, { backgroundColor: soft }]}>{icon}</View> : null}
      <AppText variant="heading" color={base} align="center" numberOfLines={1}>
        {value}
      </AppText>
      <AppText variant="label" align="center" numberOfLines={2}>
        {label}
      </AppText>
      {helper ? (
        <AppText variant="caption" color={base} align="center" numberOfLines={2}>
          {helper}
        </AppText>
      ) : null}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1, minWidth: 104, alignItems: 'center', gap: spacing.xxs },
  icon: {
    width: 42,
    height: 42,
    borderRadius: radii.pill,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: spacing.xs,
  },
});
