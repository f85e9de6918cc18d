import { checkAnswers, rounded } from '../checkAnswers';
import { chance, choose, orders, rolls, tosses } from '../counting';
import { mean, variance } from '../data';
import block from './m2-estadistica-probabilidad-avanzada-001';

checkAnswers(block, [
  [1, () => (182 - 170) / 6],
  [2, () => choose(6, 4)],
  [3, () => chance(tosses(5), (heads) => heads === 5)],
  [4, () => variance([5, 5, 5, 5, 5, 5])],
  [5, () => (45 - 18) / 45],
  [6, null],
  [7, () => choose(3, 2) / choose(8, 2)],
  [8, () => orders(6)],
  [9, () => chance(tosses(4), (right) => right === 3)],
  [10, () => mean([4, 7, 10].map((value) => value * 3))],
  [11, () => 0.7 * 0.4],
  [12, () => 80 - 3 * 5],
  [13, () => choose(9, 3)],
  [14, null],
  [15, () => 50 * 0.12],
  [16, () => rounded((100 * 0.1 * 0.8) / (0.1 * 0.8 + 0.9 * 0.2), 1)],
  [17, () => chance(rolls(4, 3), (sectors) => sectors.filter((sector) => sector === 1).length === 2)],
  [18, null],
  [19, () => rolls(3, 6).filter((digits) => new Set(digits).size === 3).length],
  [20, () => (-3) ** 2 * 4],
]);
