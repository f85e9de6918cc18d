import { ADMISSION_SCORE_FACTOR_IDS, type AdmissionScoreFactorId, type CareerWeights } from '../data/scoreFactors';
import type { AcademicScore } from '../data/studentSchemas';
import { type CareerWeightingResult, calculateCareerWeighting } from './careerWeighting';

export interface ProjectedScore {
  projectedScore: number | null;
  projectionStatus: CareerWeightingResult['status'];
}

const MOST_KEPT = 3000;
/** By career, its weights and the scores that they count: nothing else can change a result. The oldest goes first. */
const known = new Map<string, ProjectedScore>();

export const clearCareerExplorerProjectionCache = () => known.clear();
export const careerExplorerProjectionCacheSize = () => known.size;

/** Weighs careers for one student, and those that nothing has changed for only once. */
export function projectedScoresFor(scores: readonly AcademicScore[], calculatedAt: string) {
  const scoreKeys = new Map<string, string>();
  const scoresKey = (factors: readonly AdmissionScoreFactorId[]) => {
    const name = factors.join();
    let key = scoreKeys.get(name);
    if (key === undefined) {
      key = scores
        .filter(({ factor }) => factors.includes(factor))
        .map(({ factor, value, origin }) => `${factor}:${value ?? 'missing'}:${origin}`)
        .sort()
        .join('|');
      scoreKeys.set(name, key);
    }
    return key;
  };
  return (careerKey: string, weights: CareerWeights): ProjectedScore => {
    const { text, factors } = weightsKey(weights);
    const key = `${careerKey}::${text}::${scoresKey(factors)}`;
    const found = known.get(key);
    if (found) return found;
    const { weightedScore, status } = calculateCareerWeighting({ weights, scores, calculatedAt });
    const result = { projectedScore: weightedScore, projectionStatus: status };
    known.set(key, result);
    for (const oldest of known.keys()) {
      if (known.size <= MOST_KEPT) break;
      known.delete(oldest);
    }
    return result;
  };
}

const weightsKeys = new WeakMap<CareerWeights, { text: string; factors: readonly AdmissionScoreFactorId[] }>();
function weightsKey(weights: CareerWeights) {
  let key = weightsKeys.get(weights);
  if (!key) {
    key = {
      text: [...ADMISSION_SCORE_FACTOR_IDS.map((factor) => weights[factor]), weights.electiveRule].join('|'),
      factors: ADMISSION_SCORE_FACTOR_IDS.filter((factor) => weights[factor] > 0),
    };
    weightsKeys.set(weights, key);
  }
  return key;
}
