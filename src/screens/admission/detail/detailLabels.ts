import type { AdmissionDatasetStatus, AdmissionTestId } from '#/admission/data/fieldSchemas';
import { type ElectiveRule, SHORT_FACTOR_LABELS } from '#/admission/data/scoreFactors';
import type { AcademicScoreOrigin, CareerReferenceScoreMeaning } from '#/admission/data/studentSchemas';

export const CAREER_DETAIL_FACTOR_LABELS = SHORT_FACTOR_LABELS;

export const CAREER_DETAIL_TEST_LABELS: Readonly<Record<AdmissionTestId, string>> = {
  ...SHORT_FACTOR_LABELS,
  history: 'Historia y Ciencias Sociales',
};

export const CAREER_DETAIL_ORIGIN_LABELS: Readonly<Record<AcademicScoreOrigin, string>> = {
  official: 'Oficial',
  manual: 'Manual',
  estimated_by_app: 'Estimado por Quillora',
  not_available: 'No disponible',
};

export const CAREER_DETAIL_ELECTIVE_LABELS: Readonly<Record<ElectiveRule, string>> = {
  science_only: 'Sólo Ciencias',
  history_only: 'Sólo Historia',
  best_of_science_or_history: 'Mejor entre Ciencias o Historia',
  either_without_optimization: 'Ciencias o Historia',
  institution_specific: 'Regla institucional',
  none: 'Sin electiva',
};

export const CAREER_DETAIL_RECORD_TYPE_LABELS = {
  catalog: 'Carrera del catálogo',
  custom: 'Carrera personalizada',
} as const;

export const CAREER_DETAIL_DATASET_STATUS_LABELS: Readonly<Record<AdmissionDatasetStatus, string>> = {
  preliminary: 'Preliminar',
  official: 'Oficial',
  deprecated: 'Obsoleto',
  archived: 'Archivado',
};

export const CAREER_DETAIL_REFERENCE_LABELS: Readonly<Record<CareerReferenceScoreMeaning, string>> = {
  minimum_application: 'Puntaje mínimo de postulación',
  last_selected: 'Último seleccionado',
  first_selected: 'Primer seleccionado',
  waiting_list: 'Lista de espera',
  personal_target: 'Meta personal',
  other: 'Otra referencia',
};
