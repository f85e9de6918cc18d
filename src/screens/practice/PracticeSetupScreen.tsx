import { type RouteProp, useRoute } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { subjectById } from '#/core/subjects';
import { useHasLoaded } from '#/core/useHasLoaded';
import type { RootStackParamList } from '#/routes/routeParams';
import { useGoBack } from '#/routes/useGoBack';
import { type PracticeSettings, practiceSettingsFor } from '#/study/practice/practiceSession';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { settingsForCount, settingsForTypedCount } from '#/study/practice/questionCount';
import { colors, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon, type AppIconName } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { FilterChip } from '#/ui/FilterChip';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { RowsCard } from '#/ui/RowsCard';
import { Section } from '#/ui/Section';
import { SettingSwitch } from '#/ui/SettingSwitch';
import { SubjectIcon } from '#/ui/SubjectIcon';
import { CountField } from './CountField';
import { SubjectScreen } from './SubjectScreen';

const stores = [usePracticeSessionStore];

/** Saves every change at once. */
export function PracticeSetupScreen() {
  const { subjectId } = useRoute<RouteProp<RootStackParamList, 'PracticeSetup'>>().params;
  const { name, color } = subjectById(subjectId);
  const goBack = useGoBack();
  const hasLoaded = useHasLoaded(stores);
  const settings = usePracticeSessionStore((state) => practiceSettingsFor(state, subjectId));
  const change = (patch: Partial<PracticeSettings>) =>
    usePracticeSessionStore.getState().updateSettings(patch, subjectId);
  return (
    <SubjectScreen subjectId={subjectId} subtitle="Preferencias generales de práctica" source={{ loading: !hasLoaded }}>
      <AppCard variant="soft" style={styles.intro}>
        <SubjectIcon subjectId={subjectId} />
        <View style={styles.fill}>
          <AppText variant="titleSm">Configuración predeterminada</AppText>
          <AppText variant="caption" tone="secondary">
            {`Se aplicará a todos los temas de ${name} y se guardará automáticamente.`}
          </AppText>
        </View>
      </AppCard>
      <Choice
        title="Cantidad de preguntas"
        options={counts}
        value={settings.countPreset}
        color={color}
        onChange={(countPreset) => change(settingsForCount(countPreset))}
      >
        {settings.countPreset === 'custom' ? (
          <CountField count={settings.questionCount} onType={(text) => change(settingsForTypedCount(text))} />
        ) : null}
      </Choice>
      <Choice
        title="Dificultad"
        options={difficulties}
        value={settings.difficulty}
        color={color}
        onChange={(difficulty) => change({ difficulty })}
      />
      <Section title="Modalidad">
        <View style={styles.pair}>
          <Timing
            icon="sparkles"
            title="Sin tiempo"
            caption="Avanza a tu ritmo"
            color={color}
            isChosen={settings.timing === 'untimed'}
            onPress={() => change({ timing: 'untimed' })}
          />
          <Timing
            icon="clock"
            title="Con tiempo"
            caption={`${settings.durationMinutes} minutos`}
            color={color}
            isChosen={settings.timing === 'timed'}
            onPress={() => change({ timing: 'timed' })}
          />
        </View>
      </Section>
      <RowsCard>
        {switches.map(([setting, title, description]) => (
          <SettingSwitch
            key={setting}
            title={title}
            description={description}
            value={settings[setting]}
            onValueChange={(value) => change({ [setting]: value })}
          />
        ))}
      </RowsCard>
      <Choice
        title="Mostrar explicaciones"
        options={explanationModes}
        value={settings.explanationMode}
        color={color}
        onChange={(explanationMode) => change({ explanationMode })}
      />
      <PrimaryButton size="lg" label="Guardar configuración" leadingIcon="check" onPress={goBack} />
    </SubjectScreen>
  );
}

type Options<Name extends keyof PracticeSettings> = readonly (readonly [PracticeSettings[Name], string])[];

const counts: Options<'countPreset'> = [
  [5, '5'],
  [10, '10'],
  [20, '20'],
  ['custom', 'Personalizada'],
];
const difficulties: Options<'difficulty'> = [
  ['basic', 'Básica'],
  ['intermediate', 'Intermedia'],
  ['advanced', 'Avanzada'],
  ['adaptive', 'Adaptativa'],
];
const explanationModes: Options<'explanationMode'> = [
  ['immediate', 'Inmediatamente'],
  ['end', 'Al final'],
];
const switches = [
  ['onlyNewQuestions', 'Solo preguntas nuevas', 'Evita preguntas que ya respondiste correctamente.'],
  ['includeFailedQuestions', 'Incluir preguntas falladas', 'Prioriza contenidos en los que te equivocaste.'],
  ['allowHints', 'Permitir pistas', 'Podrás solicitar una ayuda durante la pregunta.'],
] as const;

interface ChoiceProps<Value> {
  title: string;
  options: readonly (readonly [Value, string])[];
  value: Value;
  color: string;
  onChange: (value: Value) => void;
  children?: ReactNode;
}

const Choice = <Value extends string | number>(props: ChoiceProps<Value>) => (
  <Section title={props.title}>
    <View role="radiogroup" aria-label={props.title} style={styles.chips}>
      {props.options.map(([value, label]) => (
        <FilterChip
          key={value}
          isRadio
          label={label}
          color={props.color}
          selected={value === props.value}
          onPress={() => props.onChange(value)}
        />
      ))}
    </View>
    {props.children}
  </Section>
);

interface TimingProps {
  icon: AppIconName;
  title: string;
  caption: string;
  color: string;
  isChosen: boolean;
  onPress: () => void;
}

const Timing = ({ icon, title, caption, color, isChosen, onPress }: TimingProps) => (
  <AppCard variant="outline" accentColor={color} selected={isChosen} onPress={onPress} style={styles.timing}>
    <AppIcon name={icon} size={22} color={isChosen ? color : colors.iconMuted} />
    <AppText variant="label">{title}</AppText>
    <AppText variant="caption" tone="secondary">
      {caption}
    </AppText>
  </AppCard>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  intro: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  pair: { flexDirection: 'row', gap: spacing.md },
  timing: { flex: 1, gap: spacing.xs },
});
