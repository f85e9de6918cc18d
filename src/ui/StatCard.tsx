import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedValue, radii, spacing } from '#/theme';
import { AppCard, type AppCardProps } from './AppCard';
import { AppText } from './AppText';

interface StatCardProps extends Pick<AppCardProps, 'size' | 'loading' | 'disabled'> {
  label: string;
  value: string | number;
  helper?: string;
  icon?: ReactNode;
  tone?: keyof typeof tones;
  style?: StyleProp<ViewStyle>;
}

export function StatCard({ label, value, helper, icon, tone = 'blue', style, ...card }: StatCardProps) {
  useAppColorScheme();
  const { strong, soft } = tones[tone];
  return (
    <AppCard
      {...card}
      variant="outline"
      accessibilityLabel={`${label}: ${value}${helper ? `. ${helper}` : ''}`}
      style={[styles.card, style]}
    >
      {icon ? <View style={[styles.icon, { backgroundColor: soft }]}>{icon}</View> : null}
      <AppText variant="heading" color={strong} align="center" numberOfLines={1}>
        {value}
      </AppText>
      <AppText variant="label" align="center" numberOfLines={2}>
        {label}
      </AppText>
      {helper ? (
        <AppText variant="caption" color={strong} align="center" numberOfLines={2}>
          {helper}
        </AppText>
      ) : null}
    </AppCard>
  );
}

const tones = createThemedValue(() => ({
  blue: { strong: colors.primary, soft: colors.blueSoft },
  turquoise: { strong: colors.turquoiseText, soft: colors.turquoiseSoft },
  purple: { strong: colors.purple, soft: colors.purpleSoft },
  orange: { strong: colors.orange, soft: colors.orangeSoft },
  coral: { strong: colors.coral, soft: colors.coralSoft },
}));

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
