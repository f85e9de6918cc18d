import { View } from 'react-native';
import type { AcademicScore } from '#/admission/data/studentSchemas';
import {
  ACADEMIC_SCORE_DEFINITIONS,
  academicProfileCompletion,
  withoutWrongScores,
} from '#/admission/engine/academicScores';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';

/** Which scores the student has, and which ones a first projection still needs. */
export function ScoreSummary({ scores: typed }: { scores: readonly AcademicScore[] }) {
  const scores = withoutWrongScores(typed);
  const { complete, completedCount, totalCount } = academicProfileCompletion(scores);
  const missing = ACADEMIC_SCORE_DEFINITIONS.filter(({ factor }) =>
    scores.some((score) => score.factor === factor && score.value === null),
  );
  const [color, soft] = complete ? [colors.success, colors.successSoft] : [colors.warning, colors.warningSoft];
  return (
    <AppCard style={styles.card}>
      <View style={styles.row}>
        <View style={[styles.tile, { backgroundColor: soft }]}>
          <AppIcon name={complete ? 'check' : 'info'} size={24} color={color} />
        </View>
        <View style={styles.fill}>
          <AppText variant="titleSm">{complete ? 'Perfil base completo' : 'Perfil incompleto'}</AppText>
          <AppText tone="secondary">{`${completedCount} de ${totalCount} requisitos base disponibles`}</AppText>
        </View>
      </View>
      <AppText variant="caption" tone="secondary">
        {complete
          ? 'Ya puedes proyectar carreras generales. M2 y una prueba especial se pedirán sólo cuando correspondan.'
          : 'Completa NEM, Ranking, Lectora, M1 y al menos una prueba electiva para una proyección base.'}
      </AppText>
      {missing.length > 0 ? (
        <>
          <AppText variant="label">Puntajes faltantes</AppText>
          <View style={styles.chips}>
            {missing.map(({ factor, shortLabel, optional }) => (
              <AppText key={factor} variant="caption" tone="secondary" style={styles.chip}>
                {optional ? `${shortLabel} · opcional` : shortLabel}
              </AppText>
            ))}
          </View>
        </>
      ) : null}
    </AppCard>
  );
}

const styles = createThemedStyleSheet(() => ({
  card: { gap: spacing.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
  fill: { flex: 1 },
  tile: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center', borderRadius: radii.md },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
  chip: {
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: radii.pill,
    overflow: 'hidden',
    backgroundColor: colors.surfaceMuted,
  },
}));
