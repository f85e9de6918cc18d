import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type SubjectId, subjectById } from '#/core/subjects';
import type { ExamPreset } from '#/study/exams/examChoice';
import { colors, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { Section } from '#/ui/Section';

interface ChosenExamProps {
  preset: ExamPreset;
  subjectIds: readonly SubjectId[];
  subjectCount: number;
  /** Below the figures. */
  children: ReactNode;
}

export function ChosenExam({ preset, subjectIds, subjectCount, children }: ChosenExamProps) {
  const [first, ...others] = subjectIds;
  const isOne = first !== undefined && others.length === 0;
  return (
    <Section title="Tu selección">
      <AppCard style={styles.card}>
        <View style={styles.row}>
          <View style={styles.fill}>
            <AppText variant="titleSm">{preset.label}</AppText>
            <AppText variant="caption" tone="secondary">
              Formato seleccionado
            </AppText>
          </View>
          <AppIcon name="check" color={colors.success} />
        </View>
        <View style={[styles.divider, { backgroundColor: colors.track }]} />
        <View style={styles.row}>
          <Figure value={preset.questionCount} label="preguntas" />
          <Figure value={preset.durationMinutes} label="minutos" />
          <Figure value={isOne ? subjectById(first).shortName : subjectCount} label={isOne ? 'prueba' : 'áreas'} />
        </View>
      </AppCard>
      {children}
      {preset.officialFormat ? (
        <AppText variant="caption" tone="secondary">
          Replica la cantidad de preguntas y el tiempo de la PAES vigente. El contenido y el puntaje siguen siendo
          referenciales.
        </AppText>
      ) : null}
      {isOne ? null : (
        <AppText variant="caption" tone="secondary">
          Las preguntas se repartirán de manera equilibrada entre las áreas seleccionadas.
        </AppText>
      )}
    </Section>
  );
}

const Figure = ({ value, label }: { value: string | number; label: string }) => (
  <View style={[styles.fill, styles.figure]}>
    <AppText variant="heading" tone="brand">
      {value}
    </AppText>
    <AppText variant="caption" tone="secondary">
      {label}
    </AppText>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: spacing.md },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  fill: { flex: 1 },
  figure: { alignItems: 'center' },
  divider: { height: 1 },
});
