import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { palette, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { ChileIllustrationHeader } from '#/ui/artwork/ChileIllustrationHeader';
import { Brand } from '#/ui/Brand';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import { ScreenHeading } from '#/ui/ScreenHeading';
import { HeaderActions } from '../home/HeaderActions';

/** Looks the same in both colour schemes. */
export const PracticeHeader = memo(function PracticeHeader({ isTall }: { isTall: boolean }) {
  useAppColorScheme();
  const height = isTall ? 290 : 230;
  return (
    <View style={[styles.band, { minHeight: height }]}>
      <ChileIllustrationHeader variant="night" height={height} style={styles.picture} />
      <View style={styles.shade} />
      <ResponsiveContainer contentStyle={styles.content}>
        <View style={styles.topRow}>
          <Brand onDark variant="title" style={styles.brand} />
          <HeaderActions />
        </View>
        <View style={styles.titles}>
          <ScreenHeading variant="display" tone="inverse">
            Practicar
          </ScreenHeading>
          <AppText variant="body" tone="inverseSecondary">
            Elige una asignatura
          </AppText>
        </View>
      </ResponsiveContainer>
    </View>
  );
});

const styles = StyleSheet.create({
  band: { overflow: 'hidden', backgroundColor: palette.navyDark },
  picture: { position: 'absolute', top: 0, left: 0, height: '100%' },
  shade: { position: 'absolute', inset: 0, backgroundColor: palette.navyDark, opacity: 0.24 },
  content: { paddingHorizontal: spacing.lg, paddingBottom: 30 + spacing.lg },
  topRow: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  brand: { flex: 1 },
  titles: { gap: spacing.xxs, paddingTop: spacing.lg },
});
