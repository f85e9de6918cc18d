import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { useGoBack } from '#/routes/useGoBack';
import { palette, spacing } from '#/theme';
import { AppHeader } from '#/ui/AppHeader';
import type { AppHeaderArtworkName } from '#/ui/artwork/AppHeaderArtwork';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import type { ResponsiveMaxWidth } from '#/ui/responsive';
import { ScreenContainer } from '#/ui/ScreenContainer';

interface DetailHeaderProps {
  title: string;
  subtitle?: string;
  artwork?: AppHeaderArtworkName;
  maxWidth?: ResponsiveMaxWidth;
}

export const DetailHeader = ({ artwork = 'review', ...texts }: DetailHeaderProps) => (
  <AppHeader {...texts} variant="compact" size="sm" artwork={artwork} showBrand={false} onBack={useGoBack()} />
);

interface DetailScreenProps extends DetailHeaderProps {
  children: ReactNode;
}

/** A screen above the tabs: a heading with a back button, and a column that scrolls. */
export const DetailScreen = ({ maxWidth = 'question', children, ...header }: DetailScreenProps) => (
  <ScreenContainer safeAreaColor={palette.navyDark}>
    <DetailHeader {...header} maxWidth={maxWidth} />
    <ResponsiveContainer maxWidth={maxWidth} contentStyle={styles.content}>
      {children}
    </ResponsiveContainer>
  </ScreenContainer>
);

const styles = StyleSheet.create({
  content: { gap: spacing.lg, padding: spacing.lg, paddingBottom: spacing.xxxl },
});
