import {
  academicProfileCompletion,
  academicScoreError,
  buildAcademicProfileForSave,
  collectAcademicScoreEstimates,
  createAcademicScoreDraft,
  preserveEstimateFromScore,
  restoreAcademicScoreEstimate,
} from './academicScores';
import { applyAppScoreEstimate } from './examEstimates';

/** The rules of a student's scores by their short names. */
export const academicScoresService = {
  createDraft: createAcademicScoreDraft,
  collectEstimates: collectAcademicScoreEstimates,
  preserveEstimate: preserveEstimateFromScore,
  restoreEstimate: restoreAcademicScoreEstimate,
  completion: academicProfileCompletion,
  error: academicScoreError,
  buildProfileForSave: buildAcademicProfileForSave,
  applyAppEstimate: applyAppScoreEstimate,
};
