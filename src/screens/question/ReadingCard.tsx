import type { ReactNode } from 'react';
import { View } from 'react-native';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';

/** The background of every reading text. */
export const ReadingCard = ({ children }: { children: ReactNode }) => <View style={styles.card}>{children}</View>;

interface ReadingHeadingProps {
  hint: string;
  /** At the end of the row. */
  children?: ReactNode;
}

export const ReadingHeading = ({ hint, children }: ReadingHeadingProps) => (
  <View style={styles.heading}>
    <View style={styles.badge}>
      <AppIcon name="document" size={20} color={colors.readingText} />
    </View>
    <View style={styles.words}>
      <AppText variant="micro" color={colors.readingText} style={styles.kicker}>
        TEXTO PARA LEER
      </AppText>
      <AppText variant="caption" tone="secondary">
        {hint}
      </AppText>
    </View>
    {children}
  </View>
);

export const ReadingDivider = () => <View style={styles.divider} />;

const styles = createThemedStyleSheet(() => ({
  card: {
    padding: spacing.lg,
    gap: spacing.md,
    borderWidth: 1,
    borderColor: colors.readingBorder,
    borderRadius: radii.lg,
    backgroundColor: colors.readingSurface,
  },
  heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.md, minHeight: 44 },
  badge: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.sm,
    backgroundColor: colors.readingBorder,
  },
  words: { flex: 1, gap: spacing.xxs },
  kicker: { letterSpacing: 0.8 },
  divider: { height: 1, backgroundColor: colors.readingBorder },
}));
