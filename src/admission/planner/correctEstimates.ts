import type { ExamResultRecord } from '#/study/exams/scoring';
import { academicProfileRepository } from '../data/repositories';
import { withCorrectedEstimates } from '../engine/examEstimates';

/** Lets the student's scores follow exams that have turned out otherwise than when they were handed in. */
export async function correctEstimates(results: readonly ExamResultRecord[]) {
  if (results.length === 0) return;
  const profiles = await academicProfileRepository.list();
  const corrected = profiles.map((profile) => results.reduce(withCorrectedEstimates, profile));
  await academicProfileRepository.saveAll(corrected.filter((profile) => !profiles.includes(profile)));
}
