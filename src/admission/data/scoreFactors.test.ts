import { type ElectiveRule, SHORT_FACTOR_LABELS, scoreNames } from './scoreFactors';

test.each<[ElectiveRule, string]>([
  ['best_of_science_or_history', 'NEM, Ciencias o Historia, Prueba especial'],
  ['institution_specific', 'NEM, Ciencias, Historia, Prueba especial'],
])('a career with the elective rule %s needs the scores %s', (rule, expected) => {
  expect(scoreNames(['nem', 'science', 'history', 'specialTest'], rule, SHORT_FACTOR_LABELS).join(', ')).toBe(expected);
  expect(scoreNames(['science'], rule, SHORT_FACTOR_LABELS)).toEqual(['Ciencias']);
});
