import type { CareerOffering } from '#/admission/data/catalogueSchemas';
import type { CareerProjection } from '#/admission/data/projectionSchemas';
import type { AdmissionScoreFactorId, CareerWeights } from '#/admission/data/scoreFactors';
import type {
  AcademicScore,
  CareerPreference,
  CustomCareer,
  UserAcademicProfile,
} from '#/admission/data/studentSchemas';

export const SOME_TIME = '2026-06-01T12:00:00.000Z';
const changeTimes = { createdAt: SOME_TIME, updatedAt: SOME_TIME };

export const someWeights = (changed: Partial<CareerWeights> = {}): CareerWeights => ({
  nem: 0.1,
  ranking: 0.2,
  reading: 0.1,
  mathM1: 0.35,
  mathM2: 0,
  science: 0.25,
  history: 0.25,
  specialTest: 0,
  electiveRule: 'best_of_science_or_history',
  ...changed,
});

const noRequirements: CareerOffering['requirements'] = {
  minimumWeightedScore: null,
  minimumAverageReadingMathM1Score: null,
  specialTestRequired: false,
  specialTestName: null,
  additionalRequirements: [],
  notes: null,
};

export const aCareer = (changed: Partial<CareerOffering> = {}): CareerOffering => ({
  id: 'career:11001',
  processYear: 2026,
  code: '11001',
  name: 'Ingeniería Comercial',
  normalizedName: 'ingenieria comercial',
  universityId: 'university:uch',
  campusId: 'campus:uch:santiago',
  city: 'Santiago',
  regionCode: 'CL-RM',
  areaId: 'area:business',
  recordType: 'catalog',
  requiredTests: ['reading', 'mathM1'],
  requiresMathM2: false,
  electiveRequirement: 'best_of_science_or_history',
  requirements: noRequirements,
  weights: someWeights(),
  vacancies: 120,
  dataOrigin: 'official',
  datasetStatus: 'official',
  sourceDocumentId: 'document:list',
  ...changeTimes,
  ...changed,
});

export const aScore = (
  factor: AdmissionScoreFactorId,
  value: number,
  changed: Partial<AcademicScore> = {},
): AcademicScore => ({
  id: `score:${factor}`,
  factor,
  value,
  origin: 'manual',
  processYear: 2027,
  isVerified: false,
  sourceDocumentId: null,
  recordedAt: SOME_TIME,
  updatedAt: SOME_TIME,
  ...changed,
});

export const aProfile = (changed: Partial<UserAcademicProfile> = {}): UserAcademicProfile => ({
  id: 'profile:2027',
  userId: 'student-1',
  targetProcessYear: 2027,
  graduationYear: null,
  scores: [aScore('nem', 700), aScore('reading', 650)],
  ...changeTimes,
  ...changed,
});

export const aPreference = (changed: Partial<CareerPreference> = {}): CareerPreference => ({
  id: 'preference:1',
  careerOfferingId: 'career:11001',
  customCareerId: null,
  weightingConfigurationId: null,
  position: 1,
  targetScore: null,
  notes: null,
  ...changeTimes,
  ...changed,
});

export const aCustomCareer = (changed: Partial<CustomCareer> = {}): CustomCareer => ({
  id: 'custom:1',
  name: 'Diseño Teatral',
  normalizedName: 'diseno teatral',
  universityName: 'Universidad de Chile',
  campusName: null,
  city: null,
  regionCode: null,
  referenceYear: 2027,
  code: null,
  areaId: 'area:arts',
  requiredTests: ['reading'],
  requiresMathM2: false,
  mathM2Usage: 'none',
  electiveRequirement: 'none',
  referenceScore: null,
  referenceScoreMeaning: null,
  requirements: noRequirements,
  recordType: 'custom',
  dataOrigin: 'user_custom',
  sourceNotes: [],
  archivedAt: null,
  ...changeTimes,
  ...changed,
});

/** A weighted score of 700, for a career with a goal of 625. */
export const aProjection = (changed: Partial<CareerProjection> = {}): CareerProjection => ({
  id: 'projection:1',
  careerId: 'career:11001',
  careerOfferingId: 'career:11001',
  customCareerId: null,
  academicProfileId: 'profile:2027',
  weightingConfigurationId: null,
  weightingSnapshot: someWeights(),
  weightingConfigurationName: null,
  status: 'calculated',
  weightedScore: 700,
  rawWeightedScore: 700,
  displayedWeightedScore: 700,
  roundingMode: 'one_decimal',
  eligibilityStatus: 'eligible',
  eligibilityReasons: [],
  comparisonStatus: 'very_above_reference',
  referenceScore: 625,
  referenceYear: 2027,
  referenceType: 'personal_goal',
  differenceFromReference: 75,
  progressPercentageRaw: 112,
  progressPercentageDisplay: 100,
  progressStatus: '100_or_more',
  breakdown: [
    { factor: 'nem', score: 700, scoreOrigin: 'manual', weight: 0.1, contribution: 70, wasUsed: true },
    { factor: 'history', score: 600, scoreOrigin: 'estimated_by_app', weight: 0.25, contribution: 0, wasUsed: false },
  ],
  usedElective: 'science',
  missingScores: [],
  containsEstimatedScores: false,
  academicScoresSnapshot: [aScore('nem', 700)],
  dataOrigin: 'official',
  datasetStatus: 'official',
  datasetVersion: '2026',
  historyEventType: 'manual_saved',
  historyEventLabel: 'Guardada',
  calculationVersion: 'v1',
  eligibility: {
    status: 'eligible',
    reasons: [],
    missingScores: [],
    passedRules: ['minimum'],
    failedRules: [],
    ruleVersion: 'v1',
  },
  calculatedAt: SOME_TIME,
  createdAt: SOME_TIME,
  ...changed,
});
