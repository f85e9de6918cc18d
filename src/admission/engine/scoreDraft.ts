import type { AdmissionScoreFactorId } from '../data/scoreFactors';
import type { AcademicScore, AcademicScoreEstimate, UserAcademicProfile } from '../data/studentSchemas';
import {
  collectAcademicScoreEstimates,
  createAcademicScoreDraft,
  preserveEstimateFromScore,
  restoreAcademicScoreEstimate,
} from './academicScores';

/** The student's scores while she edits them. Nothing is stored before she saves. */
export interface ScoreDraft {
  /** One for each factor, in their order. */
  scores: readonly AcademicScore[];
  /** Estimates of the app that can be brought back. */
  estimates: readonly AcademicScoreEstimate[];
  /** Factors whose estimate is replaced by a typed score. */
  replaced: readonly AdmissionScoreFactorId[];
  edited: readonly AdmissionScoreFactorId[];
}

export type ScoreEdit =
  | { type: 'typed'; factor: AdmissionScoreFactorId; value: number | null }
  | { type: 'marked'; factor: AdmissionScoreFactorId; origin: 'manual' | 'official' }
  | { type: 'restored'; factor: AdmissionScoreFactorId };

export const scoreDraftOf = (profile: UserAcademicProfile | null, processYear: number): ScoreDraft => ({
  scores: createAcademicScoreDraft(profile, processYear),
  estimates: collectAcademicScoreEstimates(profile),
  replaced: [],
  edited: [],
});

export function editScore(draft: ScoreDraft, edit: ScoreEdit): ScoreDraft {
  const { factor } = edit;
  const before = draft.scores.find((score) => score.factor === factor);
  const after = before && edited(before, edit, draft.estimates);
  if (!before || !after) return draft;
  const others = (factors: readonly AdmissionScoreFactorId[]) => factors.filter((one) => one !== factor);
  const isReplaced =
    after.origin === 'manual' && (before.origin === 'estimated_by_app' || draft.replaced.includes(factor));
  return {
    scores: draft.scores.map((score) => (score === before ? after : score)),
    estimates: edit.type === 'restored' ? draft.estimates : preserveEstimateFromScore(before, draft.estimates),
    replaced: isReplaced ? [...others(draft.replaced), factor] : others(draft.replaced),
    edited: [...others(draft.edited), factor],
  };
}

/** Undefined where the edit changes nothing. */
function edited(score: AcademicScore, edit: ScoreEdit, estimates: ScoreDraft['estimates']): AcademicScore | undefined {
  if (edit.type === 'restored') {
    const estimate = estimates.find(({ factor }) => factor === score.factor);
    return estimate && restoreAcademicScoreEstimate(score, estimate);
  }
  const { sourceSessionId: _exam, ...own } = score;
  if (edit.type === 'marked') {
    const { origin } = edit;
    if (score.value === null || score.origin === origin) return undefined;
    return { ...own, origin, isVerified: origin === 'official', sourceDocumentId: null };
  }
  const { value } = edit;
  if (value === score.value) return undefined;
  const { obtainedAt: _time, ...typed } = own;
  return {
    ...typed,
    value,
    origin: value === null ? 'not_available' : 'manual',
    isVerified: false,
    sourceDocumentId: null,
  };
}

/** Keeps the student's edits over a profile that arrives or changes meanwhile. */
export function rebaseScoreDraft(
  draft: ScoreDraft,
  profile: UserAcademicProfile | null,
  processYear: number,
): ScoreDraft {
  const stored = scoreDraftOf(profile, processYear);
  const edits = draft.scores.filter(({ factor }) => draft.edited.includes(factor));
  return {
    ...draft,
    scores: stored.scores.map((score) => edits.find(({ factor }) => factor === score.factor) ?? score),
    estimates: stored.estimates,
  };
}
