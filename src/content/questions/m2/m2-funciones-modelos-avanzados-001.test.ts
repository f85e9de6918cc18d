import { checkAnswers, expression, suiting } from '../checkAnswers';
import { rootOf, wholeNumbers } from '../solving';
import block from './m2-funciones-modelos-avanzados-001';

const log = (base: number, argument: number) => Math.log(argument) / Math.log(base);
const near = (one: number, other: number) => Math.abs(one - other) < 1e-9;

checkAnswers(block, [
  [1, () => 5 ** 3],
  [2, null],
  [3, () => log(2, 64)],
  [4, () => 3 * 4 + 8],
  [5, null],
  [6, () => 2 * Math.PI],
  [7, () => log(3, 108 / 4)],
  [8, expression(({ x }) => (x + 15) / 3)],
  [9, () => 5 ** 2 + 7],
  [10, () => (1.025 - 1) * 100],
  [11, expression(({ x }) => (x - 3) ** 2 + 1)],
  [12, () => 6],
  [13, () => (2 * Math.PI) / 4],
  [14, () => 10 ** (5 - Math.log10(100))],
  [15, () => 0.85 * 100],
  [16, () => wholeNumbers((x) => near(log(2, x - 1) + log(2, x + 1), 3)).length],
  [17, suiting(({ number = 0 }) => !Number.isFinite(rootOf((x) => 2 * x + 5 - number * (x + 3))))],
  [18, () => Math.round(log(0.6, 216 / 1000))],
  [19, () => Math.log(Math.exp(-4))],
  [20, () => rootOf((x) => (Math.PI * x) / 5 - 2 * Math.PI)],
]);
