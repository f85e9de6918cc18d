import { View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { isRefusal } from '#/core/refusal';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

export interface OutcomeProps {
  tone: 'success' | 'danger';
  text: string;
}

/** What came of the student's last action, near its button. */
export function Outcome({ tone, text }: OutcomeProps) {
  useAppColorScheme();
  return (
    <View
      accessible
      role="alert"
      aria-live={tone === 'danger' ? 'assertive' : 'polite'}
      style={[styles.box, styles[tone]]}
    >
      <AppText variant="label" tone={tone}>
        {text}
      </AppText>
    </View>
  );
}

/** A refusal says itself why. */
export const failureOf = (error: unknown, otherwise: string): OutcomeProps => ({
  tone: 'danger',
  text: isRefusal(error) ? error.message : otherwise,
});

const styles = createThemedStyleSheet(() => ({
  box: { padding: spacing.md, borderRadius: radii.sm },
  success: { backgroundColor: colors.successSoft },
  danger: { backgroundColor: colors.dangerSoft },
}));
