import { type ElectiveRule, neededScores, SHORT_FACTOR_LABELS } from './scoreFactors';

test.each<[ElectiveRule, string]>([
  ['best_of_science_or_history', 'NEM, Ciencias o Historia, Prueba especial'],
  ['institution_specific', 'NEM, Ciencias, Historia, Prueba especial'],
])('a career with the elective rule %s needs the scores %s', (rule, expected) => {
  expect(neededScores(['nem', 'science', 'history', 'specialTest'], rule, SHORT_FACTOR_LABELS).join(', ')).toBe(
    expected,
  );
  expect(neededScores(['science'], rule, SHORT_FACTOR_LABELS)).toEqual(['Ciencias']);
});
