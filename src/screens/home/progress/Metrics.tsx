import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { formatCount } from '#/core/numbers';
import { counted, singularOrPlural } from '#/core/wording';
import { formatStudiedTime, type ProgressDashboard } from '#/study/progress/progressDashboard';
import { radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { type Tone, toneColors } from '#/ui/tones';

interface MetricsProps {
  dashboard: ProgressDashboard;
  streak: number;
  isStacked: boolean;
}

export const Metrics = memo(function Metrics({ dashboard, streak, isStacked }: MetricsProps) {
  useAppColorScheme();
  const { correctQuestions, answeredQuestions, studiedSeconds, completedPractices, completedExams } = dashboard;
  const metrics: [icon: AppIconName, tone: Tone, value: string, label: string][] = [
    ['flame', 'orange', formatCount(streak), singularOrPlural(streak, 'día de racha', 'días de racha')],
    [
      'check',
      'turquoise',
      formatCount(correctQuestions),
      `${singularOrPlural(correctQuestions, 'correcta', 'correctas')} de ${counted(answeredQuestions, 'respondida', 'respondidas')}`,
    ],
    ['clock', 'blue', formatStudiedTime(studiedSeconds), 'tiempo registrado'],
    [
      'practice',
      'purple',
      formatCount(completedPractices),
      singularOrPlural(completedPractices, 'práctica completada', 'prácticas completadas'),
    ],
    [
      'exam',
      'coral',
      formatCount(completedExams),
      singularOrPlural(completedExams, 'simulacro realizado', 'simulacros realizados'),
    ],
  ];
  return (
    <View style={styles.tiles}>
      {metrics.map(([icon, tone, value, label], index) => (
        <MetricCard
          key={icon}
          icon={icon}
          tone={tone}
          value={value}
          label={label}
          isWide={isStacked || index === metrics.length - 1}
        />
      ))}
    </View>
  );
});

interface MetricCardProps {
  icon: AppIconName;
  tone: Tone;
  value: string;
  label: string;
  /** Has a row of its own. */
  isWide: boolean;
}

function MetricCard({ icon, tone, value, label, isWide }: MetricCardProps) {
  const { base, soft } = toneColors(tone);
  return (
    <AppCard accessibilityLabel={`${value} ${label}`} style={[styles.tile, isWide ? styles.wide : styles.half]}>
      <View style={[styles.icon, { backgroundColor: soft }]}>
        <AppIcon name={icon} size={20} color={base} filled={icon === 'flame'} />
      </View>
      <View style={isWide && styles.texts}>
        <AppText variant="title">{value}</AppText>
        <AppText variant="caption" tone="secondary">
          {label}
        </AppText>
      </View>
    </AppCard>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  tile: { flexGrow: 1 },
  half: { flexBasis: '45%', gap: spacing.sm },
  wide: { flexBasis: '100%', flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  texts: { flex: 1 },
  icon: { width: 40, height: 40, alignItems: 'center', justifyContent: 'center', borderRadius: radii.pill },
});
