import { Fragment, type ReactNode } from 'react';
import { Pressable, View } from 'react-native';
import { toggled } from '#/core/lists';
import { type SubjectId, subjects } from '#/core/subjects';
import { showAlert } from '#/platform/showAlert';
import { useGoBack } from '#/routes/useGoBack';
import {
  firstProfile,
  type ProfileField,
  type ProfileValues,
  pickFields,
  profileFields,
  profileFormSchema,
} from '#/study-sync/profile';
import { useProfile } from '#/study-sync/useProfile';
import { colors, createThemedStyleSheet, interactions, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { LeaveForm } from '#/ui/LeaveDialog';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { SubjectIcon } from '#/ui/SubjectIcon';
import { TextField } from '#/ui/TextField';
import { useAction } from '#/ui/useAction';
import { useDraft } from '#/ui/useDraft';
import { DetailScreen } from '../DetailScreen';

export function EditProfileScreen() {
  const { data: profile, updateProfile } = useProfile();
  const { run, isBusy } = useAction();
  const goBack = useGoBack();
  const values = profile ?? { ...firstProfile(), displayName: '', targetScore: 750, subjectIds: [] };

  function save(form: ProfileValues) {
    const valid = profileFormSchema.safeParse(form);
    if (!valid.success)
      return showAlert('Revisa tus datos', 'Ingresa nombre, año, meta entre 100 y 1000 y al menos una asignatura.');
    return run(
      async () => {
        await updateProfile(valid.data);
        goBack();
      },
      () =>
        showAlert(
          'No pudimos guardar el perfil',
          'Los cambios locales se conservaron. Reintenta cuando tengas conexión.',
        ),
    );
  }

  return (
    <DetailScreen title="Editar perfil" subtitle="Actualiza tu preparación" artwork="profile" maxWidth="form">
      <ProfileForm
        // The form starts anew only when the profile itself has changed.
        key={JSON.stringify(pickFields(values))}
        values={values}
        isSaving={isBusy}
        onSave={save}
      />
    </DetailScreen>
  );
}

interface ProfileFormProps {
  values: ProfileValues;
  isSaving: boolean;
  onSave: (values: ProfileValues) => void;
}

function ProfileForm({ values, isSaving, onSave }: ProfileFormProps) {
  const stored = { ...values, paesYear: String(values.paesYear), targetScore: String(values.targetScore) };
  const { draft, change, field } = useDraft(() => stored);
  const isEdited = JSON.stringify(draft) !== JSON.stringify(stored);
  const { paesYear, targetScore, subjectIds } = draft;
  const save = () => onSave({ ...draft, paesYear: Number(paesYear), targetScore: Number(targetScore) });
  const controls: Record<ProfileField, ReactNode> = {
    displayName: <TextField label="Nombre" {...field('displayName')} autoComplete="name" />,
    paesYear: <TextField label="Año de rendición" {...field('paesYear')} inputMode="numeric" maxLength={4} />,
    targetScore: <TextField label="Meta de puntaje" {...field('targetScore')} inputMode="numeric" maxLength={4} />,
    subjectIds: (
      <SubjectCards chosen={subjectIds} onPress={(id) => change({ subjectIds: [...toggled(subjectIds, id)] })} />
    ),
  };
  return (
    <>
      {profileFields.map((name) => (
        <Fragment key={name}>{controls[name]}</Fragment>
      ))}
      <PrimaryButton size="lg" label="Guardar cambios" loading={isSaving} onPress={save} />
      <LeaveForm isEdited={isEdited && !isSaving} />
    </>
  );
}

const SubjectCards = ({ chosen, onPress }: { chosen: readonly SubjectId[]; onPress: (id: SubjectId) => void }) => (
  <View role="group" aria-label="Asignaturas seleccionadas" style={styles.subjects}>
    <AppText variant="label">Asignaturas seleccionadas</AppText>
    <View style={styles.cards}>
      {subjects.map(({ id, name: subject, color }) => {
        const isChosen = chosen.includes(id);
        return (
          <Pressable
            key={id}
            role="checkbox"
            aria-checked={isChosen}
            aria-label={`${subject}. ${isChosen ? 'Seleccionada' : 'No seleccionada'}`}
            onPress={() => onPress(id)}
            style={({ pressed }) => [
              styles.card,
              isChosen && styles.chosen,
              pressed && { opacity: interactions.pressedOpacity },
            ]}
          >
            <SubjectIcon subjectId={id} size="sm" variant={isChosen ? 'solid' : 'soft'} />
            <AppText variant="label" align="center" color={isChosen ? color : undefined}>
              {subject}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  </View>
);

const styles = createThemedStyleSheet(() => ({
  subjects: { gap: spacing.sm },
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  card: {
    flexGrow: 1,
    flexBasis: '45%',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.sm,
    minHeight: 92,
    padding: spacing.md,
    borderWidth: 2,
    borderRadius: radii.lg,
    borderColor: colors.track,
    backgroundColor: colors.surface,
  },
  chosen: { borderColor: colors.primary },
}));
