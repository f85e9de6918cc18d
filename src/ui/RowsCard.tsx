import { Children, Fragment, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, spacing } from '#/theme';
import { AppCard } from './AppCard';

/** A card of rows with a line between each two. */
export function RowsCard({ children }: { children: ReactNode }) {
  useAppColorScheme();
  return (
    <AppCard variant="outline" style={styles.card}>
      {Children.toArray(children).map((row, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: each row brings a key of its own
        <Fragment key={index}>
          {index > 0 ? <View style={[styles.line, { backgroundColor: colors.track }]} /> : null}
          {row}
        </Fragment>
      ))}
    </AppCard>
  );
}

const styles = StyleSheet.create({
  card: { paddingVertical: spacing.xs },
  line: { height: 1 },
});
