import { View } from 'react-native';
import { useStore } from 'zustand';
import { formatScore } from '#/core/numbers';
import { colors, createThemedStyleSheet, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { formatDifference } from './scoreFormats';
import type { useSimulator } from './useSimulator';

/** What the scores are worth for the career, also while a slider moves. */
export function SimulatedTotal({ simulator }: { simulator: ReturnType<typeof useSimulator> }) {
  const { simulated, difference } = simulator.simulateWith(useStore(simulator.sliding));
  if (!simulated) return null;
  return (
    <View accessible role="group" style={styles.bar}>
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
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.sm,
    borderTopWidth: 1,
    borderColor: colors.track,
    backgroundColor: colors.surface,
  },
  fill: { flex: 1 },
}));
