import { byText } from '#/core/order';
import type { Records } from './reconcile';
import type { AcademicScore, CareerPreference, UserAcademicProfile } from './studentSchemas';
import { revise } from './versionedRecords';

const byFactor = <Entry extends { factor: string }>(entries: readonly Entry[] = []) =>
  new Map(entries.map((entry) => [entry.factor, entry]));

/** Whether a score of the copy that lost belongs into the one that won: it came later, or there is no other. */
function outlives(theirs: AcademicScore, ours: AcademicScore | undefined, isConflict: boolean) {
  if (theirs.value === null || (ours?.origin === 'official' && theirs.origin !== 'official')) return false;
  if (!ours || (isConflict && ours.value === null)) return true;
  return theirs.updatedAt > ours.updatedAt;
}

/** Scores that were entered on two devices all stay: having none yet says nothing against one that is known. */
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

/** A career is targeted once, though a guest and an account, or two devices, may both have chosen it: the first stays. */
export function uniteTargets(records: Records<CareerPreference>): Records<CareerPreference> {
  const united = { ...records };
  const firstIds = new Map<string, string>();
  for (const { value: target } of Object.values(records).sort(
    byText(({ value }) => `${value.createdAt} ${value.id}`),
  )) {
    const careerId = target.careerOfferingId ?? target.customCareerId;
    if (!careerId) continue; // Not readable.
    const firstId = firstIds.get(careerId);
    const first = firstId === undefined ? undefined : united[firstId];
    if (!first) {
      firstIds.set(careerId, target.id);
      continue;
    }
    const { targetScore, notes, weightingConfigurationId } = first.value;
    const filled = {
      ...first.value,
      weightingConfigurationId: weightingConfigurationId ?? target.weightingConfigurationId,
      targetScore: targetScore ?? target.targetScore,
      notes: notes ?? target.notes,
    };
    united[first.value.id] = revise(first, filled, first.updatedAt, false);
    delete united[target.id];
  }
  return united;
}
