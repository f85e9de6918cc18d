// Exports for other modules, which expect these names. The app itself doesn't use them.
import { loginSchema } from '#/account/authSchemas';
import { ADMISSION_SCORE_MAX, ADMISSION_SCORE_MIN } from '#/admission/data/admissionConstants';
import { isValidPercentage, normalizeAdmissionName } from '#/admission/data/admissionValidators';
import { careerOfferingSchema } from '#/admission/data/catalogueSchemas';
import { ADMISSION_SCORE_FACTOR_IDS } from '#/admission/data/scoreFactors';
import * as academicScores from '#/admission/engine/academicScores';
import { generateAdmissionStrategy } from '#/admission/engine/admissionStrategy';
import * as careerProjection from '#/admission/engine/careerProjection';
import { calculateCareerWeighting } from '#/admission/engine/careerWeighting';
import { applyAppScoreEstimate } from '#/admission/engine/examEstimates';
import { summarizeProjectionHistory } from '#/admission/engine/projectionHistory';
import * as scoreScenario from '#/admission/engine/scoreScenario';
import * as sharePhrases from '#/admission/engine/sharePhrases';
import { deepLinkScheme } from '#/core/buildConfig';
import type { SubjectId } from '#/core/subjects';
import { nativeConfig } from '#/platform/nativeConfig';
import type { AdmissionActivity, DailyActivity } from '#/study/plan/studyPlan';
import { type QuestionFilters, questionFilter } from '#/study/questions/questionFilters';
import type { Question } from '#/study/questions/questionSchema';

export { decimalToVisiblePercentage } from '#/admission/data/admissionValidators';
export { admissionProcessSchema } from '#/admission/data/catalogueSchemas';
export { scoreScenarioComparisonSchema } from '#/admission/data/projectionSchemas';
export { EMPTY_CAREER_WEIGHTS } from '#/admission/data/scoreFactors';
export { admissionProjectionService } from '#/admission/engine/admissionProjectionService';
export { PROJECTION_PROGRESS_LABELS } from '#/admission/engine/careerProjection';
export { ConfigurablePedagogyEligibilityStrategy } from '#/admission/engine/eligibility';
export {
  careerExplorerProjectionCacheSize,
  clearCareerExplorerProjectionCache,
} from '#/admission/engine/explorer/projectedScores';
export { useAdmissionStore } from '#/admission/planner/admissionStore';
export { filterPracticeQuestions } from '#/study/practice/practiceSubjects';
export { questionSessionRepository } from '#/study/practice/questionSessionRepository';
export { spacedRepetitionService } from '#/study/practice/spacedRepetition';

export const appEnvironment = nativeConfig.environment ?? 'release';
export const authSchema = loginSchema;

const internalLink = (path: string) => `${deepLinkScheme}://${path}`;
export const internalLinks = {
  subject: (subjectId: SubjectId) => internalLink(`subject/${subjectId}`),
  question: (questionId: string) => internalLink(`question/${questionId}`),
  career: (careerId: string) => internalLink(`admission/careers/${careerId}`),
};

export type PlanActivity = DailyActivity | AdmissionActivity;
export const questionMatchesFilters = (question: Question, filters?: QuestionFilters) =>
  questionFilter(filters)(question);

export const officialCareerSchema = careerOfferingSchema;
export const normalizeAdmissionText = normalizeAdmissionName;
export const validatePercentages = (values: readonly number[]) => values.every(isValidPercentage);
export const isValidAcademicScore = (value: number) =>
  Number.isInteger(value) && value >= ADMISSION_SCORE_MIN && value <= ADMISSION_SCORE_MAX;
export function integerPercentageToDecimal(percentage: number) {
  if (!Number.isInteger(percentage) || percentage < 0 || percentage > 100)
    throw new RangeError('El porcentaje entero debe estar entre 0 y 100.');
  return percentage / 100;
}

/** In the order of the editors' fields. */
export const CUSTOM_CAREER_WEIGHT_FACTORS = ADMISSION_SCORE_FACTOR_IDS;
export const CUSTOM_WEIGHTING_FACTORS = ADMISSION_SCORE_FACTOR_IDS;

export const academicScoresService = {
  createDraft: academicScores.createAcademicScoreDraft,
  collectEstimates: academicScores.collectAcademicScoreEstimates,
  preserveEstimate: academicScores.preserveEstimateFromScore,
  restoreEstimate: academicScores.restoreAcademicScoreEstimate,
  completion: academicScores.academicProfileCompletion,
  error: academicScores.academicScoreError,
  buildProfileForSave: academicScores.buildAcademicProfileForSave,
  applyAppEstimate: applyAppScoreEstimate,
};

export class AdmissionStrategyService {
  generate = generateAdmissionStrategy;
}
export const admissionStrategyService = new AdmissionStrategyService();

export class CareerProjectionService {
  calculate = careerProjection.calculateCareerProjection;
  calculateProgress = careerProjection.calculateProjectionProgress;
  createPersonalGoalReference = careerProjection.createPersonalGoalReference;
  createHistoricalReference = careerProjection.createHistoricalProjectionReference;
}
export const careerProjectionService = new CareerProjectionService();

export class CareerWeightingService {
  calculate = calculateCareerWeighting;
}
export const careerWeightingService = new CareerWeightingService();

export class ProjectionHistoryService {
  summarize = summarizeProjectionHistory;
}
export const projectionHistoryService = new ProjectionHistoryService();

export class ScoreScenarioService {
  calculate = scoreScenario.calculateScoreScenario;
  buildScores = scoreScenario.buildScenarioScores;
  create = scoreScenario.createScoreScenario;
  marginalImpacts = scoreScenario.calculateMarginalImpacts;
}
export const scoreScenarioService = new ScoreScenarioService();

export class SharePhraseService {
  suggestions = sharePhrases.getSharePhraseSuggestions;
  normalize = sharePhrases.normalizeSharePhrase;
  validate = sharePhrases.validateSharePhrase;
  load = sharePhrases.loadSharePhrasePreferences;
  save = sharePhrases.saveSharePhrasePreferences;
  setVisibility = sharePhrases.setSharePhraseVisibility;
  addFavorite = sharePhrases.addFavoriteSharePhrase;
  recordUse = sharePhrases.recordSharePhraseUse;
}
export const sharePhraseService = new SharePhraseService();
