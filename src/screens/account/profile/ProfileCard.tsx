import { View } from 'react-native';
import { subjects } from '#/core/subjects';
import { isSiteDataBlocked } from '#/platform/siteData';
import { useStack } from '#/routes/useStack';
import { chosenGoal } from '#/study/record/studyRecord';
import { useStudyStore } from '#/study/record/studyStore';
import type { StudentProfile } from '#/study-sync/profile';
import { DEFAULT_NAME } from '#/study-sync/profile';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppText } from '#/ui/AppText';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { SubjectIcon } from '#/ui/SubjectIcon';

interface ProfileCardProps {
  /** Absent until it has been read. */
  profile?: StudentProfile;
}

const GUESTS_PROGRESS = isSiteDataBlocked ? 'Progreso sin guardar' : 'Progreso guardado en este dispositivo';

export function ProfileCard({ profile }: ProfileCardProps) {
  const { push } = useStack();
  const goal = useStudyStore(chosenGoal);
  const name = profile?.displayName || DEFAULT_NAME;
  const chosen = subjects.filter(({ id }) => profile?.subjectIds.includes(id));
  return (
    <AppCard size="lg" style={styles.card}>
      <View style={styles.row}>
        <View accessible role="img" aria-label={`Avatar de ${name}`} style={styles.avatar}>
          <AppText variant="title" color={colors.onPrimary} maxFontSizeMultiplier={1.3}>
            {initialsOf(name)}
          </AppText>
        </View>
        <View style={styles.texts}>
          <AppText variant="title">{name}</AppText>
          <AppText variant="caption" tone="secondary" numberOfLines={profile?.email ? 1 : 2}>
            {profile?.email || GUESTS_PROGRESS}
          </AppText>
        </View>
        <PrimaryButton
          size="sm"
          variant="ghost"
          label="Editar"
          accessibilityLabel="Editar perfil"
          fullWidth={false}
          onPress={() => push('EditProfile')}
          style={styles.edit}
        />
      </View>
      <View style={styles.details}>
        <Detail label="AÑO PAES" value={`${profile?.paesYear ?? '—'}`} />
        <View style={styles.divider} />
        <Detail label="META" value={`${goal ?? '—'} pts`} />
      </View>
      {chosen.length > 0 ? (
        <View style={styles.subjects}>
          <AppText variant="caption" tone="secondary">
            Asignaturas seleccionadas
          </AppText>
          <View style={styles.pills}>
            {chosen.map(({ id, name: subject, shortName, color, softColor }) => (
              <View
                key={id}
                accessible
                role="img"
                aria-label={subject}
                style={[styles.pill, { backgroundColor: softColor }]}
              >
                <SubjectIcon subjectId={id} size="sm" />
                <AppText variant="label" color={color}>
                  {shortName}
                </AppText>
              </View>
            ))}
          </View>
        </View>
      ) : null}
    </AppCard>
  );
}

const Detail = ({ label, value }: { label: string; value: string }) => (
  <View accessible role="group" aria-label={`${label}: ${value}`} style={styles.detail}>
    <AppText variant="micro" tone="secondary">
      {label}
    </AppText>
    <AppText variant="titleSm">{value}</AppText>
  </View>
);

/** The initials of the first two names. A name that consists of spaces counts as none. */
function initialsOf(name: string) {
  const [first = DEFAULT_NAME, second = ''] = name.split(/\s+/).filter(Boolean);
  return [first, second].map((word) => [...word].slice(0, 1).join('').toLocaleUpperCase('es-CL')).join('');
}

const styles = createThemedStyleSheet(() => ({
  card: { gap: spacing.lg },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  avatar: {
    width: 56,
    height: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radii.lg,
    backgroundColor: colors.primarySolid,
  },
  texts: { flex: 1, gap: spacing.xxs },
  edit: { minWidth: 0, paddingHorizontal: spacing.sm, marginRight: -spacing.sm },
  details: {
    flexDirection: 'row',
    gap: spacing.lg,
    paddingVertical: spacing.md,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colors.track,
  },
  detail: { flex: 1, gap: spacing.xxs },
  divider: { width: 1, backgroundColor: colors.track },
  subjects: { gap: spacing.sm },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    padding: spacing.xs,
    paddingRight: spacing.md,
    borderRadius: radii.sm,
  },
}));
