import { Pressable, StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { toggled } from '#/core/lists';
import { subjects } from '#/core/subjects';
import { useMotivationStore } from '#/study/achievements/motivationStore';
import type { PlanSettings } from '#/study/plan/studyPlan';
import { STUDY_PLAN_RULES } from '#/study/plan/studyPlanService';
import { colors, interactions, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { Section } from '#/ui/Section';
import { SubjectIcon } from '#/ui/SubjectIcon';
import { useAccessibleLayout } from '#/ui/useAccessibleLayout';

const STEP = 5;

interface PlanSettingsProps {
  settings: PlanSettings;
}

const change = (patch: Partial<PlanSettings>) => useMotivationStore.getState().updatePlanSettings(patch);

export function DailyGoals({ settings: { minuteGoal, questionGoal } }: PlanSettingsProps) {
  const isStacked = useAccessibleLayout();
  return (
    <Section title="Tus metas">
      <View style={isStacked ? styles.stack : styles.row}>
        <GoalControl
          title="Tiempo"
          icon="clock"
          value={minuteGoal}
          unit="minutos"
          onChange={(goal) => change({ minuteGoal: goal })}
        />
        <GoalControl
          title="Preguntas"
          icon="practice"
          value={questionGoal}
          unit="preguntas"
          onChange={(goal) => change({ questionGoal: goal })}
        />
      </View>
    </Section>
  );
}

interface GoalControlProps {
  title: string;
  icon: AppIconName;
  value: number;
  unit: string;
  onChange: (goal: number) => void;
}

function GoalControl({ title, icon, value, unit, onChange }: GoalControlProps) {
  useAppColorScheme();
  return (
    <AppCard variant="outline" style={styles.goal}>
      <View style={styles.row}>
        <AppIcon name={icon} size={18} color={colors.primary} />
        <AppText variant="label">{title}</AppText>
      </View>
      <View style={styles.stepper}>
        <StepButton sign="−" name={`Disminuir ${title}`} onPress={() => onChange(value - STEP)} />
        <AppText variant="heading" aria-live="polite">
          {value}
        </AppText>
        <StepButton sign="+" name={`Aumentar ${title}`} onPress={() => onChange(value + STEP)} />
      </View>
      <AppText variant="caption" tone="secondary" align="center">
        {unit}
      </AppText>
    </AppCard>
  );
}

const StepButton = ({ sign, name, onPress }: { sign: string; name: string; onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label={name}
    onPress={onPress}
    style={({ pressed }) => [
      styles.step,
      { backgroundColor: colors.blueSoft },
      pressed && { opacity: interactions.pressedOpacity },
    ]}
  >
    <AppText variant="title" tone="brand" maxFontSizeMultiplier={1.4}>
      {sign}
    </AppText>
  </Pressable>
);

export function PrioritySubjects({ settings: { prioritySubjectIds } }: PlanSettingsProps) {
  useAppColorScheme();
  const isStacked = useAccessibleLayout();
  const most = STUDY_PLAN_RULES.maxPrioritySubjects;
  return (
    <Section title="Asignaturas prioritarias" note={`MÁXIMO ${most}`}>
      <View style={styles.chips}>
        {subjects.map(({ id, name, color, softColor }) => {
          const isChosen = prioritySubjectIds.includes(id);
          // A fourth one takes the place of the one chosen longest ago.
          const choose = () => change({ prioritySubjectIds: toggled(prioritySubjectIds, id).slice(-most) });
          return (
            <Pressable
              key={id}
              role="checkbox"
              aria-checked={isChosen}
              aria-label={name}
              onPress={choose}
              style={({ pressed }) => [
                styles.chip,
                {
                  flexBasis: isStacked ? '100%' : '47%',
                  borderColor: isChosen ? color : colors.track,
                  backgroundColor: isChosen ? softColor : colors.surface,
                },
                pressed && { opacity: interactions.pressedOpacity },
              ]}
            >
              <SubjectIcon subjectId={id} size="sm" variant={isChosen ? 'solid' : 'soft'} />
              <AppText variant="caption" numberOfLines={2} style={styles.fill}>
                {name}
              </AppText>
              {isChosen ? <AppIcon name="check" size={18} color={color} /> : null}
            </Pressable>
          );
        })}
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  stack: { gap: spacing.sm },
  fill: { flex: 1 },
  goal: { flex: 1, gap: spacing.sm },
  stepper: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  step: {
    width: interactions.minTouchTarget,
    height: interactions.minTouchTarget,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.pill,
  },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  chip: {
    flexGrow: 1,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.sm,
    borderWidth: 1.5,
    borderRadius: radii.md,
  },
});
