import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { chosenGoal } from '#/study/record/studyRecord';
import { useStudyStore } from '#/study/record/studyStore';
import { profileRepository } from '#/study-sync/profileRepository';
import { colors, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { BottomSheet } from '#/ui/BottomSheet';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { TextField } from '#/ui/TextField';

/** The score that the student works towards. */
export const GoalCard = memo(function GoalCard() {
  useAppColorScheme();
  const goal = useStudyStore(chosenGoal);
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <AppCard
        accessibilityLabel={goal === null ? 'Meta PAES no definida. Definir' : `Meta PAES ${goal} puntos. Editar`}
        accessibilityHint="Permite cambiar tu objetivo de puntaje"
        onPress={() => setIsOpen(true)}
        style={styles.card}
      >
        <View style={[styles.tile, { backgroundColor: colors.purpleSoft }]}>
          <AppIcon name="flag" size={22} color={colors.accent} />
        </View>
        <View style={styles.texts}>
          <AppText variant="caption" tone="secondary">
            Meta PAES
          </AppText>
          <AppText variant="titleSm">{goal === null ? 'Definir meta' : `${goal} puntos`}</AppText>
        </View>
        <AppIcon name="chevron" size={18} color={colors.iconMuted} />
      </AppCard>
      <GoalSheet goal={goal} isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
});

interface GoalSheetProps {
  goal: number | null;
  isOpen: boolean;
  onClose: () => void;
}

/** When it opens again, it still shows what was typed but not saved, unless the goal has changed since. */
function GoalSheet({ goal, isOpen, onClose }: GoalSheetProps) {
  const [typed, setTyped] = useState({ goal, text: `${goal ?? ''}` });
  const { text } = typed.goal === goal ? typed : { text: `${goal ?? ''}` };
  const score = Number(text);
  const isValid = score >= 100 && score <= 1000;
  const save = async () => {
    if (!isValid) return;
    await profileRepository.updateTargetScore(score);
    onClose();
  };
  const hint = 'Ingresa un puntaje entre 100 y 1000.';
  return (
    <BottomSheet
      size="sm"
      visible={isOpen}
      onClose={onClose}
      title="Editar Meta PAES"
      description="Define el puntaje que quieres alcanzar. Puedes cambiarlo cuando quieras."
    >
      <TextField
        label="Puntaje objetivo"
        aria-label="Puntaje objetivo PAES"
        placeholder="100–1000"
        inputMode="numeric"
        maxLength={4}
        selectTextOnFocus
        value={text}
        hint={hint}
        error={text && !isValid ? hint : undefined}
        onChangeText={(digits) => setTyped({ goal, text: digits })}
        onSubmitEditing={save}
      />
      <PrimaryButton label="Guardar meta" disabled={!isValid} onPress={save} />
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  tile: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radii.sm },
  texts: { flex: 1 },
});
