import { checkAnswers, degrees, equation } from '../checkAnswers';
import { rootOf } from '../solving';
import block from './m2-geometria-rectas-circunferencia-esfera-d18-003';

checkAnswers(block, [
  [1, () => 4 * Math.PI * 4 ** 2],
  [2, () => (4 / 3) * Math.PI * 5 ** 3],
  [3, () => 3],
  [4, () => -1 / -4],
  [5, () => 70],
  [6, () => [-2 * 3, -2 * -4]],
  [7, () => 130 / 2],
  [8, () => (6 * 8) / 4],
  [9, () => (4 * (4 + 8)) / 6 - 6],
  [10, () => Math.sqrt(4 * (4 + 5))],
  [11, equation(({ x, y }) => y - 5 - 4 * (x - 3))],
  [
    12,
    () => {
      const x = rootOf((at) => 3 * at - 2 - (at + 6));
      return [x, x + 6];
    },
  ],
  [13, null],
  [14, () => Math.cbrt((288 * 3) / 4)],
  [15, () => 30 * Math.tan(degrees(30))],
  [16, () => 200 / 2],
  [17, () => 2 ** 2 / 5 ** 2],
  [18, () => [1 + 3 * (4 - 1), 2 + 3 * (1 - 2)]],
  [19, () => 6 / 2],
  [20, () => (9 * 8) / 4 + 4],
]);
