import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { subjectById } from '#/core/subjects';
import type { ProgressDashboard, ProgressTopicItem } from '#/study/progress/progressDashboard';
import { colors, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';

interface InsightsProps extends Pick<ProgressDashboard, 'strengths' | 'weaknesses'> {
  isStacked: boolean;
}

/** The topics that the student masters best, and those to practise next. */
export const Insights = memo(function Insights({ strengths, weaknesses, isStacked }: InsightsProps) {
  useAppColorScheme();
  return (
    <View style={isStacked ? styles.stack : styles.columns}>
      <InsightColumn
        title="Fortalezas"
        icon="check"
        tone="success"
        items={strengths}
        emptyText="Necesitamos más respuestas para detectarlas."
        isWide={isStacked}
      />
      <InsightColumn
        title="Debilidades"
        icon="retry"
        tone="warning"
        items={weaknesses}
        emptyText="Aparecerán cuando detectemos temas por reforzar."
        isWide={isStacked}
      />
    </View>
  );
});

interface InsightColumnProps {
  title: string;
  icon: AppIconName;
  tone: 'success' | 'warning';
  items: readonly ProgressTopicItem[];
  emptyText: string;
  /** Whether the card fills a whole row. */
  isWide: boolean;
}

const InsightColumn = ({ title, icon, tone, items, emptyText, isWide }: InsightColumnProps) => (
  <AppCard variant="outline" style={[styles.card, !isWide && styles.half]}>
    <View style={styles.row}>
      <AppIcon name={icon} size={18} color={colors[tone]} />
      <AppText variant="label" tone={tone} role="heading" aria-level={2}>
        {title}
      </AppText>
    </View>
    {items.map(({ id, subjectId, topic, percentage }) => {
      const { color, shortName } = subjectById(subjectId);
      const name = `${topic} · ${shortName}`; // M1 and M2 have topics of the same name.
      return (
        <View key={id} accessible role="group" aria-label={`${name}: ${percentage}%`} style={styles.row}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <AppText variant="caption" numberOfLines={2} style={styles.topic}>
            {name}
          </AppText>
          <AppText variant="label" tone={tone}>{`${percentage}%`}</AppText>
        </View>
      );
    })}
    {items.length === 0 ? (
      <AppText variant="caption" tone="secondary">
        {emptyText}
      </AppText>
    ) : null}
  </AppCard>
);

const styles = StyleSheet.create({
  stack: { gap: spacing.md },
  columns: { flexDirection: 'row', gap: spacing.md },
  card: { gap: spacing.sm },
  half: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  topic: { flex: 1 },
  dot: { width: 8, height: 8, borderRadius: radii.pill },
});
