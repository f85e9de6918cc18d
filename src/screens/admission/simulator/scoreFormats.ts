import type { AcademicScoreOrigin } from '#/admission/data/studentSchemas';
import { round } from '#/core/numbers';

export const SCORE_ORIGIN_LABELS: Readonly<Record<AcademicScoreOrigin, string>> = {
  official: 'Oficial',
  manual: 'Manual',
  estimated_by_app: 'Estimado Quillora',
  not_available: 'Sin registro',
};

/** As it is written in Chile, with one decimal at most: 745,3. */
export const formatScore = (score: number | null | undefined) =>
  score === null || score === undefined ? '—' : String(round(score, 1)).replace('.', ',');

export const formatDifference = (difference: number | null | undefined) =>
  `${difference && difference > 0 ? '+' : ''}${formatScore(difference)}`;
