import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { useResponsiveLayout } from '#/ui/responsive';

/** A card for each score: two beside each other where the window is wide. */
export function ScoreGrid({ children }: { children: ReactNode }) {
  const isWide = useResponsiveLayout().columns > 1;
  return (
    <View style={styles.grid}>
      {Children.map(children, (card) => (
        <View style={isWide ? styles.half : styles.whole}>{card}</View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  whole: { width: '100%' },
  half: { flexGrow: 1, flexBasis: '45%' },
});
