import { formatScore } from './numbers';

test.each([
  [745.25, '745,3'],
  [-2.25, '-2,3'],
  [-0.3, '-0,3'],
  [1000, '1.000'],
  [null, '—'],
])('%s points read %s', (score, expected) => {
  expect(formatScore(score)).toBe(expected);
});
