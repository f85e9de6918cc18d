import type { AdmissionScoreFactorId } from '../data/scoreFactors';
import { ALL_SCORES, offering, profile, score, TIME, weights } from './fixtures';
import {
  adoptScenario,
  buildScenarioScores,
  calculateMarginalImpacts,
  calculateScoreScenario,
  createScoreScenario,
} from './scoreScenario';

const LATER = '2026-12-01T12:00:00.000Z';

test('only what the student changes becomes a score of hers', () => {
  const official = score('mathM1', 700, { origin: 'official', sourceDocumentId: 'certificate' });
  const built = (overrides: Parameters<typeof buildScenarioScores>[1], factor: AdmissionScoreFactorId) =>
    buildScenarioScores([official, score('history', 620)], overrides, 2027, LATER).find((one) => one.factor === factor);
  expect(built({ mathM1: 700 }, 'mathM1')).toEqual({ ...official, updatedAt: LATER });
  expect(built({ mathM1: 750 }, 'mathM1')).toMatchObject({
    value: 750,
    origin: 'manual',
    isVerified: false,
    sourceDocumentId: null,
  });
  expect(built({ history: null }, 'history')).toMatchObject({ value: null, origin: 'not_available' });
  expect(built({ specialTest: 600 }, 'specialTest')).toMatchObject({ id: 'scenario:specialTest', recordedAt: LATER });
  expect(built({}, 'nem')).toMatchObject({ value: null, origin: 'not_available' });
});

test('more points in the elective that does not count change nothing until it overtakes the other', () => {
  const impacts = new Map(
    calculateMarginalImpacts(weights(), ALL_SCORES, TIME).map((row) => [
      row.factor,
      row.impacts.map(({ impact }) => impact),
    ]),
  );
  expect(impacts.get('nem')).toEqual([0.1, 1, 5]);
  expect(impacts.get('mathM1')).toEqual([0.35, 3.5, 17.5]);
  expect(impacts.get('history')).toEqual([0.25, 2.5, 12.5]);
  expect(impacts.get('science')).toEqual([0, 0, 4.25]);
});

test('a simulation compares, judges and shows what more would bring', () => {
  const career = offering('psychology');
  const simulatedScores = buildScenarioScores(ALL_SCORES, { mathM1: 661 }, 2027, LATER);
  const given = { career, currentScores: ALL_SCORES, simulatedScores, calculatedAt: LATER };
  expect(calculateScoreScenario({ ...given, weights: career.weights })).toMatchObject({
    current: { weightedScore: 655.3 },
    simulated: { weightedScore: 672.8 },
    difference: 17.5,
    eligibility: { status: 'eligible' },
  });
  expect(calculateScoreScenario({ ...given, weights: null })).toMatchObject({
    current: null,
    difference: null,
    eligibility: { status: 'weights_unavailable' },
    marginalImpacts: [],
  });
  expect(createScoreScenario({ id: 's1', academicProfileId: 'p1', name: ' Meta ', scores: [], now: TIME }).name).toBe(
    'Meta',
  );
});

test("what is tried out becomes the student's, but for official scores, and no estimate is lost", () => {
  const official = score('nem', 700, { origin: 'official' });
  const estimate = score('mathM1', 640, { origin: 'estimated_by_app', sourceSessionId: 'exam-1' });
  const untouched = score('reading', 610, { origin: 'estimated_by_app', sourceSessionId: 'exam-2' });
  const before = profile({ scores: [official, estimate, untouched] });
  const overrides = { nem: 820, mathM1: 700, reading: 610 };
  const { profile: after, kept } = adoptScenario(before, overrides, { userId: 'other', now: LATER });
  const scoreOf = (factor: AdmissionScoreFactorId) => after.scores.find((one) => one.factor === factor);
  expect(kept).toEqual(['nem']);
  expect([scoreOf('nem'), scoreOf('reading')]).toEqual([official, untouched]);
  expect(scoreOf('mathM1')).toMatchObject({ value: 700, origin: 'manual' });
  expect(after.scoreEstimates).toContainEqual(expect.objectContaining({ factor: 'mathM1', value: 640 }));
  expect(after).toMatchObject({ userId: before.userId, updatedAt: LATER });

  expect(adoptScenario(null, { nem: 700 }, { userId: 'guest-local', now: LATER }).profile).toMatchObject({
    id: 'academic-profile-primary',
    targetProcessYear: 2027,
  });
});
