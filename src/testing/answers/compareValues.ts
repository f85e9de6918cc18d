import type { Letters } from './expressions';
import type { Value } from './values';

type Expression = (letters: Letters) => number;
type Region = (letters: Letters) => boolean;

/** Unusual numbers, at which different expressions don't happen to have the same result. */
const SAMPLES = [0.3719, 1.6183, 2.7459, 4.1347, 7.2861, 12.9173, -0.5813, -1.9427, -3.3391, -8.6572];

/** Gives each letter another value, which is the same in all comparisons. */
const distinctValues = (sample: number): Letters =>
  new Proxy({} as Letters, { get: (_, letter) => sample * (1 + ((String(letter).codePointAt(0) ?? 0) % 31) / 17) });

const equalValues = (number: number): Letters => new Proxy({} as Letters, { get: () => number });

export const sameNumber = (one: number, other: number) =>
  one === other || Math.abs(one - other) <= 1e-9 * Math.max(1, Math.abs(one), Math.abs(other));

/** The results of both at all samples where both have one. A root of a negative number, for example, has none. */
function resultsOf(one: Expression, other: Expression) {
  const results = SAMPLES.map(distinctValues)
    .map((letters) => [one(letters), other(letters)] as const)
    .filter((pair) => pair.every(Number.isFinite));
  return results.length >= 3 ? results : undefined;
}

export const sameExpression = (one: Expression, other: Expression) =>
  resultsOf(one, other)?.every(([here, there]) => sameNumber(here, there)) ?? false;

/** "x + y = 3" and "2x = 6 − 2y" are the same equation: their differences are multiples of each other. */
export function sameEquation(one: Expression, other: Expression) {
  const results = resultsOf(one, other);
  const [here, there] = results?.[0] ?? [0, 0];
  return here !== 0 && there !== 0 && !!results?.every(([left, right]) => sameNumber(left * there, right * here));
}

export function sameRegion(one: Region, other: Region, bounds: readonly number[]) {
  const whole = Array.from({ length: 81 }, (_, at) => at - 40);
  const numbers = [...bounds.flatMap((bound) => [bound - 1e-4, bound, bound + 1e-4]), ...whole, ...SAMPLES];
  return numbers.every((number) => one(equalValues(number)) === other(equalValues(number)));
}

export function sameNumbers(one: readonly number[], other: readonly number[], anyOrder = false) {
  const inOrder = (numbers: readonly number[]) => (anyOrder ? [...numbers].sort((a, b) => a - b) : numbers);
  const [left, right] = [inOrder(one), inOrder(other)];
  return left.length === right.length && left.every((number, at) => sameNumber(number, right[at] ?? Number.NaN));
}

/** "20 %" and "0,2" are the same number. */
const withoutPercent = ({ number = Number.NaN, unit }: Value) =>
  unit === '%' ? { number: number / 100, unit: '' } : { number, unit };

/** Whether two alternatives mean the same: "3/5" and "0,6", "x > 2" and "2 < x". */
export function sameValue(one: Value, other: Value) {
  if (one.numbers && other.numbers)
    return sameNumbers(one.numbers, other.numbers, one.anyOrder) && one.unit === other.unit;
  if (one.region && other.region)
    return sameRegion(one.region, other.region, [...(one.bounds ?? []), ...(other.bounds ?? [])]);
  if (one.equation && other.equation) return sameEquation(one.equation, other.equation);
  if (one.number !== undefined && other.number !== undefined) {
    const [here, there] = [withoutPercent(one), withoutPercent(other)];
    return sameNumber(here.number, there.number) && here.unit === there.unit;
  }
  return !!one.expression && !!other.expression && sameExpression(one.expression, other.expression);
}
