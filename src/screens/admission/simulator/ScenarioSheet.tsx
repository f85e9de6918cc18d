import { StyleSheet, View } from 'react-native';
import { getAdmissionScoreRange } from '#/admission/data/admissionConstants';
import { ADMISSION_FACTOR_LABELS } from '#/admission/data/scoreFactors';
import { SCORE_SCENARIO_PRESET_NAMES } from '#/admission/engine/scoreScenario';
import { colors, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { BottomSheet } from '#/ui/BottomSheet';
import { Outcome } from '#/ui/Outcome';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { SecondaryButton } from '#/ui/SecondaryButton';
import { TextField } from '#/ui/TextField';
import { ChipChoices } from '../ChipChoices';
import { ScoreTextInput } from './ScoreTextInput';
import type { useSimulator } from './useSimulator';

interface ScenarioSheetProps {
  simulator: ReturnType<typeof useSimulator>;
}

/** Asks for a name; a student without an academic profile goes on to her scores in the same sheet. */
export function ScenarioSheet({ simulator }: ScenarioSheetProps) {
  const { sheet, closeSheet, isBusy, outcome, name } = simulator;
  const texts = {
    name: ['Guardar escenario', 'El escenario se guarda separado de tus puntajes académicos.'],
    scoresToSave: [
      'Registrar puntajes académicos',
      `Conservamos los valores y el nombre “${name.trim()}”. Registra tus puntajes para crear el perfil y guardar el escenario.`,
    ],
    scoresToApply: [
      'Registrar puntajes académicos',
      'Conservamos los valores de este escenario. Revísalos y guárdalos para crear tu perfil sin salir del simulador.',
    ],
  };
  const [title, description] = texts[sheet.step];
  const isNaming = sheet.step === 'name';
  return (
    <BottomSheet
      visible={sheet.isOpen}
      onClose={closeSheet}
      title={title}
      description={description}
      variant={isNaming ? 'content' : 'full'}
      disabled={isBusy && !isNaming}
    >
      {isNaming ? <ScenarioName simulator={simulator} /> : <ScenarioScores simulator={simulator} />}
      {outcome ? <Outcome {...outcome} /> : null}
      {isNaming ? (
        <PrimaryButton label="Guardar escenario" loading={isBusy} onPress={simulator.saveScenario} />
      ) : (
        <>
          <PrimaryButton
            leadingIcon="check"
            label={sheet.step === 'scoresToSave' ? 'Guardar puntajes y escenario' : 'Guardar puntajes y aplicar'}
            loading={isBusy}
            onPress={simulator.register}
          />
          <SecondaryButton label="Seguir editando el escenario" disabled={isBusy} onPress={closeSheet} />
        </>
      )}
    </BottomSheet>
  );
}

const PRESETS = Object.fromEntries(SCORE_SCENARIO_PRESET_NAMES.map((name) => [name, name]));

const ScenarioName = ({ simulator: { name, rename } }: ScenarioSheetProps) => (
  <>
    <ChipChoices label="Nombres sugeridos" hidesLabel options={PRESETS} value={name} onChange={rename} />
    <TextField
      label="Nombre del escenario"
      hidesLabel
      placeholder="Nombre personalizado"
      maxLength={120}
      value={name}
      onChangeText={rename}
    />
  </>
);

const ScenarioScores = ({ simulator: { simulation, change } }: ScenarioSheetProps) => (
  <>
    <View style={styles.notice}>
      <AppIcon name="info" size={20} color={colors.primary} />
      <AppText variant="caption" tone="secondary" style={styles.fill}>
        Los puntajes quedarán guardados como manuales. Puedes dejar vacías las pruebas que aún no hayas rendido.
      </AppText>
    </View>
    <View style={styles.grid}>
      {simulation.scores.map(({ factor, value, processYear }) => (
        <View key={factor} style={styles.field}>
          <AppText variant="label" aria-hidden>
            {ADMISSION_FACTOR_LABELS[factor]}
          </AppText>
          <ScoreTextInput
            accessibilityLabel={`Registrar ${ADMISSION_FACTOR_LABELS[factor]}`}
            value={value}
            range={getAdmissionScoreRange(processYear)}
            onChange={(...score) => change(factor, ...score)}
          />
        </View>
      ))}
    </View>
  </>
);

const styles = StyleSheet.create({
  notice: { flexDirection: 'row', gap: spacing.sm },
  fill: { flex: 1 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
  field: { flexGrow: 1, flexBasis: '45%', justifyContent: 'flex-end', gap: spacing.xs },
});
