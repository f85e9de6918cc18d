import type { ExamResultRecord } from '#/study/exams/scoring';
import { academicProfileRepository } from '../data/repositories';
import { withCorrectedEstimates } from '../engine/examEstimates';

/** Corrects the student's scores where the result of an exam has changed since it was handed in. */
export async function correctEstimates(results: readonly ExamResultRecord[]) {
  if (results.length === 0) return;
  const profiles = await academicProfileRepository.list();
  const corrected = profiles.map((profile) => results.reduce(withCorrectedEstimates, profile));
  await academicProfileRepository.saveAll(corrected.filter((profile) => !profiles.includes(profile)));
}
