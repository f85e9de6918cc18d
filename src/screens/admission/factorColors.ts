import type { AdmissionScoreFactorId } from '#/admission/data/scoreFactors';
import { FACTOR_BY_SUBJECT } from '#/admission/engine/examEstimates';
import { subjectIds } from '#/core/subjects';
import { colors, getActiveColorScheme, subjectColors } from '#/theme';

/** Tests have the colours of their subject. Call it at each render: the colours change with the colour scheme. */
export function factorColors(factor: AdmissionScoreFactorId): { base: string; soft: string } {
  const subjectId = subjectIds.find((id) => FACTOR_BY_SUBJECT[id] === factor);
  if (subjectId) return subjectColors[subjectId];
  if (factor === 'ranking') return { base: colors.turquoiseText, soft: colors.turquoiseSoft };
  // Navy can't be read on a dark surface.
  const isDark = getActiveColorScheme() === 'dark';
  return factor === 'nem'
    ? { base: isDark ? colors.primaryInverse : colors.navy, soft: colors.blueSoft }
    : { base: isDark ? colors.textInverseMuted : colors.navyLight, soft: colors.surfaceMuted };
}
