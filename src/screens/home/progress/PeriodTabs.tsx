import { startTransition, useOptimistic } from 'react';
import { Pressable, View } from 'react-native';
import type { ProgressPeriod } from '#/study/progress/progressPeriod';
import { colors, createThemedStyleSheet, interactions, radii, shadows, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

const PROGRESS_PERIOD_OPTIONS: readonly { period: ProgressPeriod; label: string }[] = [
  { period: 'weekly', label: 'Semanal' },
  { period: 'monthly', label: 'Mensual' },
  { period: 'total', label: 'Total' },
];

export const PROGRESS_PERIOD_LABELS: Readonly<Record<ProgressPeriod, string>> = {
  weekly: 'últimos 7 días',
  monthly: 'últimos 30 días',
  total: 'historial completo',
};

interface PeriodTabsProps {
  period: ProgressPeriod;
  onChange: (period: ProgressPeriod) => void;
}

/** A tab answers at once; the figures of its period follow. */
export function PeriodTabs({ period, onChange }: PeriodTabsProps) {
  const [chosen, show] = useOptimistic(period);
  const choose = (next: ProgressPeriod) =>
    startTransition(() => {
      show(next);
      onChange(next);
    });
  return (
    <View role="tablist" aria-label="Periodo del progreso" style={styles.tabs}>
      {PROGRESS_PERIOD_OPTIONS.map((option) => {
        const isChosen = option.period === chosen;
        return (
          <Pressable
            key={option.period}
            role="tab"
            aria-selected={isChosen}
            onPress={() => choose(option.period)}
            style={({ pressed }) => [
              styles.tab,
              isChosen && styles.chosen,
              pressed && { opacity: interactions.pressedOpacity },
            ]}
          >
            <AppText variant="label" align="center" color={isChosen ? colors.onPrimary : colors.textMuted}>
              {option.label}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  tabs: {
    flexDirection: 'row',
    gap: spacing.xs,
    padding: spacing.xs,
    borderRadius: radii.lg,
    backgroundColor: colors.surface,
    ...shadows.card,
  },
  tab: {
    flex: 1,
    minHeight: interactions.minTouchTarget,
    justifyContent: 'center',
    paddingHorizontal: spacing.xs,
    borderRadius: radii.md,
  },
  chosen: { backgroundColor: colors.primarySolid },
}));
