import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from 'zustand';
import { formatScore } from '#/core/numbers';
import { colors, createThemedStyleSheet, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import { formatDifference } from './scoreFormats';
import type { useSimulator } from './useSimulator';

/** What the scores are worth for the career, also while a slider moves. */
export function SimulatedTotal({ simulator }: { simulator: ReturnType<typeof useSimulator> }) {
  const { bottom } = useSafeAreaInsets();
  const { simulated, difference } = simulator.simulateWith(useStore(simulator.sliding));
  if (!simulated) return null;
  return (
    <ResponsiveContainer style={[styles.bar, { paddingBottom: bottom }]} contentStyle={styles.row}>
      <AppText variant="label" style={styles.fill}>
        Ponderación simulada
      </AppText>
      {difference ? (
        <AppText variant="label" tone={difference > 0 ? 'success' : 'danger'}>
          {formatDifference(difference)}
        </AppText>
      ) : null}
      <AppText variant="title" tone="brand">
        {formatScore(simulated.weightedScore)}
      </AppText>
    </ResponsiveContainer>
  );
}

const styles = createThemedStyleSheet(() => ({
  bar: { borderTopWidth: 1, borderColor: colors.track, backgroundColor: colors.surface },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
  },
  fill: { flex: 1 },
}));
