import { StyleSheet, View, type ViewProps } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { useLocalDay } from '#/core/useLocalDay';
import { counted } from '#/core/wording';
import { admissionWeek } from '#/study/plan/dailyPlan';
import type { AdmissionPlan } from '#/study/plan/studyPlan';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { colors, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { ProgressBar } from '#/ui/ProgressBar';
import { Section } from '#/ui/Section';
import { AdmissionActivityCard } from './ActivityCards';

interface AdmissionPlanSectionProps extends Pick<ViewProps, 'onLayout'> {
  plan: AdmissionPlan;
}

/** This week's sessions of the admission plan, and how many of them are completed. */
export function AdmissionPlanSection({ plan, onLayout }: AdmissionPlanSectionProps) {
  useAppColorScheme();
  const sessions = usePracticeSessionStore((state) => state.sessions);
  const completedActivities = usePracticeSessionStore((state) => state.completedActivities);
  const practices = { sessions, completedActivities };
  const { activities, completedIds, percent } = admissionWeek(plan, useLocalDay(), practices);
  const [done, count] = [completedIds.size, activities.length];
  const pace = plan.mode === 'intensive' ? 'intensivo' : 'conservador';
  return (
    <View testID="admission-study-plan" onLayout={onLayout} style={[styles.section, { borderColor: colors.track }]}>
      <View style={styles.row}>
        <View style={styles.fill}>
          <AppText variant="micro" tone="brand">
            ESTRATEGIA APLICADA
          </AppText>
          <AppText variant="title" role="heading" aria-level={2}>
            Plan de admisión
          </AppText>
          <AppText variant="caption" tone="secondary">
            {plan.targetCareerNames.join(' · ') || 'Enfocado en tus carreras objetivo'}
          </AppText>
        </View>
        <AppIcon name="sparkles" size={28} color={colors.primary} />
      </View>
      <AppCard variant="soft" style={styles.summary}>
        <View style={styles.row}>
          <View style={styles.fill}>
            <AppText variant="micro" tone="secondary">
              PROGRESO SEMANAL
            </AppText>
            <AppText variant="heading">{`${percent}%`}</AppText>
          </View>
          <AppText variant="label" tone="brand">{`${plan.weeklyMinutes} min/semana`}</AppText>
        </View>
        <ProgressBar size="lg" value={percent} />
        <AppText variant="caption">{`${done}/${counted(count, 'sesión completada', 'sesiones completadas')} · Ritmo ${pace}`}</AppText>
      </AppCard>
      <Section title="Sesiones de la estrategia" note={counted(count - done, 'pendiente', 'pendientes')}>
        {activities.map((activity) => (
          <AdmissionActivityCard key={activity.id} activity={activity} isDone={completedIds.has(activity.id)} />
        ))}
      </Section>
      <AppCard variant="outline" style={styles.row}>
        <AppIcon name="info" size={20} color={colors.primary} />
        <AppText variant="caption" style={styles.fill}>
          Este plan es independiente del plan diario. Al aplicar una nueva estrategia se reemplaza esta planificación
          semanal, sin cambiar tus metas diarias.
        </AppText>
      </AppCard>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: spacing.md, paddingTop: spacing.lg, borderTopWidth: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  fill: { flex: 1 },
  summary: { gap: spacing.sm },
});
