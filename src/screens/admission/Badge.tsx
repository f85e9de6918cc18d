import { View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

interface BadgeProps {
  text: string;
  tone: 'primary' | 'success' | 'warning' | 'danger';
  /** For screen readers, in place of the text. */
  label?: string;
}

/** A word or two on a tint of their colour. */
export function Badge({ text, tone, label }: BadgeProps) {
  useAppColorScheme();
  return (
    <View style={[styles.badge, { backgroundColor: `${colors[tone]}14` }]}>
      <AppText variant="micro" color={colors[tone]} aria-label={label}>
        {text}
      </AppText>
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  badge: { paddingHorizontal: spacing.sm, paddingVertical: spacing.xxs, borderRadius: radii.pill },
}));
