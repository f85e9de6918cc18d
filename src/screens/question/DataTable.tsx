import { memo, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import type { DataTable as Table } from '#/study/questions/richContentSchema';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { useFullTextScale } from '#/ui/AppText';
import { ScaledText } from './ScaledText';

export const DataTable = memo(function DataTable({ table }: { table: Table }) {
  useAppColorScheme();
  const { id, caption, headers, rows } = table;
  const scale = useFullTextScale();
  const [room, setRoom] = useState(0);
  const [width, setWidth] = useState(0);
  const cellStyles = headers.map((header, column) => {
    const words = [header, ...rows.map((cells) => cells[column] ?? '')].join(' ').split(/\s/);
    const longestWord = Math.max(...words.map((word) => word.length));
    return [styles.cell, { width: scale * Math.max(112, 2 * spacing.md + longestWord * 7.5) }];
  });
  return (
    <View role="figure" aria-label={caption ?? `Tabla ${id}`} style={styles.card}>
      {caption ? <ScaledText style={styles.caption}>{caption}</ScaledText> : null}
      <ScrollView
        tabIndex={0}
        horizontal
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}
        onContentSizeChange={setWidth}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.scrolled}
      >
        <View role="table" style={styles.table}>
          <View role="row" style={[styles.row, styles.header]}>
            {headers.map((header, column) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: cells never move
              <View key={column} role="columnheader" style={cellStyles[column]}>
                <ScaledText style={styles.headerText}>{header}</ScaledText>
              </View>
            ))}
          </View>
          {rows.map((cells, row) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: rows never move
            <View key={row} role="row" style={[styles.row, row > 0 && styles.ruled, row % 2 === 1 && styles.shaded]}>
              {cells.map((cell, column) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: cells never move
                <View key={column} role="cell" style={cellStyles[column]}>
                  <ScaledText style={styles.text}>{cell}</ScaledText>
                </View>
              ))}
            </View>
          ))}
        </View>
      </ScrollView>
      {width > room + 1 ? (
        <View aria-hidden style={styles.more}>
          <ScaledText style={styles.moreText}>Desliza para ver toda la tabla</ScaledText>
          <AppIcon name="arrow" size={16} color={colors.primary} />
        </View>
      ) : null}
    </View>
  );
});

const text = { fontSize: 13, lineHeight: 18 } as const;

const styles = createThemedStyleSheet(() => ({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: colors.track,
    borderRadius: radii.md,
    backgroundColor: colors.surface,
  },
  caption: { ...text, fontWeight: '800', paddingHorizontal: spacing.md, paddingVertical: 10 },
  scrolled: { flexGrow: 1 },
  table: { flexGrow: 1 },
  row: { flexDirection: 'row' },
  header: { backgroundColor: colors.navy900 },
  ruled: { borderTopWidth: 1, borderTopColor: colors.track },
  shaded: { backgroundColor: colors.surfaceMuted },
  cell: { flexGrow: 1, paddingHorizontal: spacing.md, paddingVertical: 10 },
  headerText: { ...text, fontWeight: '700', color: colors.white },
  text,
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: spacing.xs,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.xs,
    borderTopWidth: 1,
    borderTopColor: colors.track,
  },
  moreText: { ...text, color: colors.primary, fontWeight: '600' },
}));
