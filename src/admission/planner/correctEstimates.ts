import type { ExamResultRecord } from '#/study/exams/scoring';
import { academicProfileRepository } from '../data/repositories';
import { withCorrectedEstimates } from '../engine/examEstimates';
import { recordProjectionHistoryEvent } from './recordProjections';

/** Corrects the student's scores where the result of an exam has changed since it was handed in. */
export async function correctEstimates(results: readonly ExamResultRecord[]) {
  if (results.length === 0) return;
  const profiles = await academicProfileRepository.list();
  const corrected = profiles.map((profile) => results.reduce(withCorrectedEstimates, profile));
  const changed = corrected.filter((profile) => !profiles.includes(profile));
  await academicProfileRepository.saveAll(changed);
  for (const profile of changed)
    await recordProjectionHistoryEvent({ profile, eventType: 'score_changed', eventLabel: 'Simulacro corregido.' });
}
