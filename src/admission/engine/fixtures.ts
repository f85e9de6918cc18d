import type { CareerOffering, CareerRequirements, WeightingConfiguration } from '../data/catalogueSchemas';
import type { AdmissionScoreFactorId, CareerWeights } from '../data/scoreFactors';
import { forEachFactor } from '../data/scoreFactors';
import type { AcademicScore, CareerPreference, CustomCareer, UserAcademicProfile } from '../data/studentSchemas';
import { ownWeighting } from './ownWeighting';

/** Records for tests. Each takes the fields that a test is about. */

export const TIME = '2026-11-20T12:00:00.000Z';
const times = { createdAt: TIME, updatedAt: TIME };

/** 35 % for M1, and the better one of science and history. */
export const weights = (fields: Partial<CareerWeights> = {}): CareerWeights => ({
  ...forEachFactor(0),
  nem: 0.1,
  ranking: 0.2,
  reading: 0.1,
  mathM1: 0.35,
  science: 0.25,
  history: 0.25,
  electiveRule: 'best_of_science_or_history',
  ...fields,
});

export const score = (
  factor: AdmissionScoreFactorId,
  value: number | null,
  fields: Partial<AcademicScore> = {},
): AcademicScore => ({
  id: `score-2027-${factor}`,
  factor,
  value,
  origin: value === null ? 'not_available' : 'manual',
  processYear: 2027,
  isVerified: fields.origin === 'official',
  sourceDocumentId: null,
  recordedAt: TIME,
  updatedAt: TIME,
  ...fields,
});

export const scores = (values: Partial<Record<AdmissionScoreFactorId, number>>) =>
  Object.entries(values).map(([factor, value]) => score(factor as AdmissionScoreFactorId, value));

/** Science gives 146.75 of the 655.25 points, history 155: history counts. */
export const ALL_SCORES = scores({ nem: 701, ranking: 755, reading: 653, mathM1: 611, science: 587, history: 620 });

export const profile = (fields: Partial<UserAcademicProfile> = {}): UserAcademicProfile => ({
  id: 'academic-profile-primary',
  userId: 'guest-local',
  targetProcessYear: 2027,
  graduationYear: null,
  scores: ALL_SCORES,
  scoreEstimates: [],
  ...times,
  ...fields,
});

export const requirements = (fields: Partial<CareerRequirements> = {}): CareerRequirements => ({
  minimumWeightedScore: null,
  minimumAverageReadingMathM1Score: null,
  specialTestRequired: false,
  specialTestName: null,
  additionalRequirements: [],
  notes: null,
  ...fields,
});

export const offering = (id: string, fields: Partial<CareerOffering> = {}): CareerOffering => ({
  id,
  processYear: 2026,
  code: '11001',
  name: 'PSICOLOGÍA',
  normalizedName: 'psicologia',
  universityId: 'universidad-del-sur',
  campusId: 'universidad-del-sur:s0001',
  city: 'Valdivia',
  regionCode: 'CL-LR',
  areaId: 'salud',
  recordType: 'catalog',
  requiredTests: ['reading', 'mathM1', 'science', 'history'],
  requiresMathM2: false,
  electiveRequirement: 'either_without_optimization',
  requirements: requirements(),
  weights: weights(),
  vacancies: 40,
  dataOrigin: 'official',
  datasetStatus: 'official',
  sourceDocumentId: 'list-2026',
  ...times,
  ...fields,
});

export const customCareer = (id: string, fields: Partial<CustomCareer> = {}): CustomCareer => ({
  id,
  name: 'Danza',
  normalizedName: 'danza',
  universityName: 'Escuela del Puerto',
  campusName: 'Valparaíso',
  city: 'Valparaíso',
  regionCode: 'CL-VS',
  referenceYear: 2027,
  code: null,
  areaId: 'artes',
  requiredTests: ['reading', 'mathM1'],
  requiresMathM2: false,
  mathM2Usage: 'none',
  electiveRequirement: 'none',
  referenceScore: null,
  referenceScoreMeaning: null,
  requirements: requirements(),
  recordType: 'custom',
  dataOrigin: 'user_custom',
  sourceNotes: [],
  archivedAt: null,
  ...times,
  ...fields,
});

export const target = (id: string, fields: Partial<CareerPreference> = {}): CareerPreference => ({
  id,
  careerOfferingId: 'psychology',
  customCareerId: null,
  weightingConfigurationId: null,
  position: 1,
  targetScore: null,
  notes: null,
  ...times,
  ...fields,
});

export const weighting = (id: string, careerId: string, fields: Partial<WeightingConfiguration> = {}) => ({
  ...ownWeighting({ id, name: id, source: 'catalog', careerId, weights: weights(), now: TIME }),
  ...fields,
});
