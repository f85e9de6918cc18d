import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { toggled } from '#/core/lists';
import { DURATIONS, EXAM_MODE_OPTIONS, type ExamSetup, QUESTION_COUNTS, selectMode } from '#/study/exams/examSetup';
import { spacing } from '#/theme';
import { ChoiceChips } from '#/ui/ChoiceChips';
import { Section } from '#/ui/Section';
import { RadioCard } from './RadioCard';
import { SubjectButtons } from './SubjectButtons';

interface ExamChoicesProps {
  setup: ExamSetup;
  onChange: (setup: ExamSetup) => void;
  /** Below the number of questions. */
  children: ReactNode;
}

export function ExamChoices({ setup, onChange, children }: ExamChoicesProps) {
  const { mode, subjectIds, questionCount, durationMinutes } = setup;
  return (
    <>
      <Section title="Tipo de simulacro">
        <View role="radiogroup" aria-label="Tipo de simulacro" style={styles.modes}>
          {EXAM_MODE_OPTIONS.map(({ id, title, description }) => (
            <RadioCard
              key={id}
              title={title}
              description={description}
              selected={id === mode}
              onPress={() => onChange(selectMode(setup, id))}
            />
          ))}
        </View>
      </Section>
      {mode === 'subject' ? (
        <Section title="Asignaturas incluidas">
          <SubjectButtons
            label="Asignaturas incluidas"
            chosen={subjectIds}
            onPress={(id) => onChange({ ...setup, subjectIds: toggled(subjectIds, id) })}
          />
        </Section>
      ) : null}
      <Section title="Número de preguntas">
        <ChoiceChips
          label="Número de preguntas"
          choices={QUESTION_COUNTS.map((value) => ({ value, label: String(value) }))}
          value={questionCount}
          onChange={(chosen) => onChange({ ...setup, questionCount: chosen })}
        />
        {children}
      </Section>
      <Section title="Tiempo disponible">
        <ChoiceChips
          label="Tiempo disponible"
          choices={DURATIONS.map((value) => ({ value, label: `${value} min` }))}
          value={durationMinutes}
          onChange={(chosen) => onChange({ ...setup, durationMinutes: chosen })}
        />
      </Section>
    </>
  );
}

const styles = StyleSheet.create({ modes: { gap: spacing.sm } });
