import { byText } from '#/core/order';
import { ADMISSION_SCORE_FACTOR_IDS, type CareerWeights } from '../../data/scoreFactors';
import type { AcademicScore } from '../../data/studentSchemas';
import { type CareerWeightingResult, calculateCareerWeighting } from '../careerWeighting';

export interface ProjectedScore {
  projectedScore: number | null;
  projectionStatus: CareerWeightingResult['status'];
}

const MOST_KEPT = 3000;
/** By career, its weights and the scores that they count: nothing else can change a result. The oldest goes first. */
const known = new Map<string, ProjectedScore>();
/** Points at the oldest entry: a new iterator would step over all deleted ones each time. */
let oldest = known.keys();

export function clearCareerExplorerProjectionCache() {
  known.clear();
  oldest = known.keys();
}
export const careerExplorerProjectionCacheSize = () => known.size;

/** Weighs careers for one student. Many careers share their weights: those are worked out once. */
export function projectedScoresFor(scores: readonly AcademicScore[], calculatedAt: string) {
  const texts = written(scores);
  const byWeights = new Map<CareerWeights, { key: string; result?: ProjectedScore }>();
  const weigh = (weights: CareerWeights): ProjectedScore => {
    const { weightedScore, status } = calculateCareerWeighting({ weights, scores, calculatedAt });
    return { projectedScore: weightedScore, projectionStatus: status };
  };
  return (careerKey: string, weights: CareerWeights): ProjectedScore => {
    let shared = byWeights.get(weights);
    if (!shared) {
      shared = { key: `${weightsKey(weights)}::${scoresKey(weights, texts)}` };
      byWeights.set(weights, shared);
    }
    const key = `${careerKey}::${shared.key}`;
    const found = known.get(key);
    if (found) return found;
    shared.result ??= weigh(weights);
    known.set(key, shared.result);
    if (known.size > MOST_KEPT) known.delete(oldest.next().value ?? '');
    return shared.result;
  };
}

const writtenWeights = new WeakMap<CareerWeights, string>();
/** Turning numbers into text is slow: done once for each set of weights. */
function weightsKey(weights: CareerWeights) {
  const known = writtenWeights.get(weights);
  if (known) return known;
  const key = [...ADMISSION_SCORE_FACTOR_IDS.map((factor) => weights[factor]), weights.electiveRule].join('|');
  writtenWeights.set(weights, key);
  return key;
}

const written = (scores: readonly AcademicScore[]) =>
  scores
    .map(({ factor, value, origin }) => ({ factor, text: `${factor}:${value ?? 'missing'}:${origin}` }))
    .sort(byText(({ text }) => text));

const scoresKey = (weights: CareerWeights, scores: ReturnType<typeof written>) => {
  let key = '';
  for (const { factor, text } of scores) if (weights[factor] > 0) key += `|${text}`;
  return key;
};
