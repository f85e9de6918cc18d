import { StyleSheet, View } from 'react-native';
import type { AcademicScoreOrigin } from '#/admission/data/studentSchemas';
import { colors, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

const origins = {
  official: { text: 'Oficial verificado', color: 'success', soft: 'successSoft' },
  manual: { text: 'Manual', color: 'primary', soft: 'blueSoft' },
  estimated_by_app: { text: 'Estimación Quillora', color: 'accent', soft: 'purpleSoft' },
  not_available: { text: 'Faltante', color: 'textMuted', soft: 'surfaceMuted' },
} as const satisfies Record<
  AcademicScoreOrigin,
  { text: string; color: keyof typeof colors; soft: keyof typeof colors }
>;

/** Where a score comes from, told by its colour at a glance. */
export function OriginChip({ origin }: { origin: AcademicScoreOrigin }) {
  const { text, color, soft } = origins[origin];
  return (
    <View style={[styles.chip, { backgroundColor: colors[soft] }]}>
      <View style={[styles.dot, { backgroundColor: colors[color] }]} />
      <AppText variant="caption" color={colors[color]}>
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.xs,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xxs,
    borderRadius: radii.pill,
  },
  dot: { width: 6, height: 6, borderRadius: radii.pill },
});
