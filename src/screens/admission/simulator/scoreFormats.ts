import type { AcademicScoreOrigin } from '#/admission/data/studentSchemas';
import { formatScore } from '#/core/numbers';

export const SCORE_ORIGIN_LABELS: Readonly<Record<AcademicScoreOrigin, string>> = {
  official: 'Oficial',
  manual: 'Manual',
  estimated_by_app: 'Estimado Quillora',
  not_available: 'Sin registro',
};

export const formatDifference = (difference: number | null | undefined) =>
  `${difference && difference > 0 ? '+' : ''}${formatScore(difference)}`;
