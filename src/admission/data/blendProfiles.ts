import type { AcademicScore, UserAcademicProfile } from './studentSchemas';

const byFactor = <Entry extends { factor: string }>(entries: readonly Entry[] = []) =>
  new Map(entries.map((entry) => [entry.factor, entry]));

/** Whether a score of the losing copy is kept: it was changed later, or the winning copy has less and doesn't know it. */
function outlives(theirs: AcademicScore, ours: AcademicScore | undefined, isConflict: boolean) {
  if (theirs.value === null || (ours?.origin === 'official' && theirs.origin !== 'official')) return false;
  if (!ours) return true;
  // Begun on two devices, or changed on both: ours doesn't know theirs, which it would delete or estimate anew.
  const isApart = isConflict || ours.recordedAt !== theirs.recordedAt;
  const isLess = ours.value === null || (ours.origin === 'estimated_by_app' && theirs.origin === 'official');
  return (isApart && isLess) || theirs.updatedAt > ours.updatedAt;
}

/** Keeps the scores that were entered on either device: a copy that has none yet doesn't delete the other's. */
export function blendProfiles(winner: UserAcademicProfile, loser: UserAcademicProfile, isConflict: boolean) {
  const scores = byFactor(winner.scores);
  const estimates = byFactor(winner.scoreEstimates);
  const kept = loser.scores.filter((theirs) => outlives(theirs, scores.get(theirs.factor), isConflict));
  const keptEstimates = (loser.scoreEstimates ?? []).filter((theirs) => {
    const ours = estimates.get(theirs.factor);
    return !ours || theirs.calculatedAt > ours.calculatedAt;
  });
  if (kept.length === 0 && keptEstimates.length === 0) return winner;
  for (const score of kept) scores.set(score.factor, score);
  for (const estimate of keptEstimates) estimates.set(estimate.factor, estimate);
  return { ...winner, scores: [...scores.values()], scoreEstimates: [...estimates.values()] };
}
