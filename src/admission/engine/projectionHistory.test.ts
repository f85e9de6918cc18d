import type { CareerProjection } from '../data/projectionSchemas';
import { calculateCareerProjection } from './careerProjection';
import { offering, profile } from './fixtures';
import { summarizeProjectionHistory } from './projectionHistory';

const entry = (calculatedAt: string, weightedScore: number | null, fields: Partial<CareerProjection> = {}) => ({
  ...calculateCareerProjection({
    id: calculatedAt,
    career: offering('psychology'),
    academicProfile: profile(),
    calculatedAt,
  }),
  weightedScore,
  ...fields,
});

test('changes are measured from the last score that is old enough', () => {
  const summary = summarizeProjectionHistory([
    entry('2026-03-15T09:00:00.000Z', 640, { historyEventLabel: '' }),
    entry('2026-03-08T10:00:00.000Z', 660),
    entry('2026-03-01T10:00:00.000Z', 610),
    entry('2026-03-12T10:00:00.000Z', null),
  ]);
  expect(summary).toMatchObject({
    initialScore: 610,
    currentScore: 640,
    bestScore: 660,
    weeklyChange: 30, // The 8th lies an hour short of a week ago.
    monthlyChange: null,
  });
  expect(summary.points.map(({ label }) => label)).toEqual(['1 mar', '8 mar', '15 mar']);
  expect(summary.events.map(({ createdAt, label }) => [createdAt.slice(8, 10), label])).toEqual([
    ['15', 'Proyección guardada manualmente'],
    ['12', 'Proyección guardada manualmente.'],
    ['08', 'Proyección guardada manualmente.'],
    ['01', 'Proyección guardada manualmente.'],
  ]);
});

test('a history without scores has no figures', () => {
  expect(summarizeProjectionHistory([entry('2026-03-12T10:00:00.000Z', null)])).toMatchObject({
    points: [],
    currentScore: null,
    bestScore: null,
    weeklyChange: null,
    progressPercentage: null,
    events: [{ weightedScore: null }],
  });
});
