import { View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { useAnnounced } from '#/ui/useAnnounced';

/** Why the whole form failed, as long as there is something to tell. */
export function FormMessage({ children }: { children: string }) {
  useAppColorScheme();
  useAnnounced(children);
  if (!children) return null;
  return (
    <View accessible role="alert" aria-live="assertive" style={styles.box}>
      <AppText variant="caption" tone="danger">
        {children}
      </AppText>
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  box: { padding: spacing.md, borderRadius: radii.sm, backgroundColor: colors.dangerSoft },
}));
