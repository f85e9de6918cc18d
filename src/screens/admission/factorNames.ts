import type { AdmissionScoreFactorId } from '#/admission/data/scoreFactors';

/** Shorter than the tests' official names: for rows and narrow fields. */
export const FACTOR_NAMES: Readonly<Record<AdmissionScoreFactorId, string>> = {
  nem: 'NEM',
  ranking: 'Ranking',
  reading: 'Competencia Lectora',
  mathM1: 'Matemática M1',
  mathM2: 'Matemática M2',
  science: 'Ciencias',
  history: 'Historia',
  specialTest: 'Prueba especial',
};
