import type { ElectiveRule } from '#/admission/data/scoreFactors';
import type { CareerReferenceScoreMeaning, CustomCareerMathM2Usage } from '#/admission/data/studentSchemas';

export const REGIONS = {
  'CL-AP': 'Arica',
  'CL-TA': 'Tarapacá',
  'CL-AN': 'Antofagasta',
  'CL-AT': 'Atacama',
  'CL-CO': 'Coquimbo',
  'CL-VS': 'Valparaíso',
  'CL-RM': 'Metropolitana',
  'CL-LI': "O'Higgins",
  'CL-ML': 'Maule',
  'CL-NB': 'Ñuble',
  'CL-BI': 'Biobío',
  'CL-AR': 'La Araucanía',
  'CL-LR': 'Los Ríos',
  'CL-LL': 'Los Lagos',
  'CL-AI': 'Aysén',
  'CL-MA': 'Magallanes',
};

export const AREAS = {
  administracion: 'Administración',
  'arte-arquitectura': 'Arte y Arquitectura',
  ciencias: 'Ciencias',
  'ciencias-sociales': 'Ciencias Sociales',
  derecho: 'Derecho',
  educacion: 'Educación',
  ingenieria: 'Ingeniería',
  salud: 'Salud',
  'otra-area': 'Otra área',
};

export const MATH_M2_USAGES: Readonly<Record<CustomCareerMathM2Usage, string>> = {
  none: 'No usa M2',
  requirement: 'Sólo requisito',
  weighting: 'Sólo ponderación',
  both: 'Requisito y ponderación',
};

export const ELECTIVE_REQUIREMENTS: Readonly<Record<ElectiveRule, string>> = {
  none: 'Sin electiva',
  science_only: 'Sólo Ciencias',
  history_only: 'Sólo Historia',
  best_of_science_or_history: 'Mejor entre Ciencias o Historia',
  either_without_optimization: 'Cualquiera, sin optimizar',
  institution_specific: 'Regla institucional',
};

export const REFERENCE_MEANINGS: Readonly<Record<CareerReferenceScoreMeaning, string>> = {
  minimum_application: 'Mínimo de postulación',
  last_selected: 'Último seleccionado',
  first_selected: 'Primer seleccionado',
  waiting_list: 'Lista de espera',
  personal_target: 'Meta personal',
  other: 'Otro',
};
