import { checkAnswers, rounded } from '../checkAnswers';
import { chance, choose, orders, rolls, tosses } from '../counting';
import block from './m2-estadistica-probabilidad-normal-002';

const sumOf = (faces: number[]) => faces.reduce((sum, face) => sum + face, 0);

checkAnswers(block, [
  [1, () => (50 - 40) / Math.sqrt(25)],
  [2, () => chance(rolls(1), ([face = 0]) => [2, 3, 5].includes(face))],
  [3, () => choose(7, 3)],
  [4, null],
  [5, () => chance(tosses(6), (won) => won === 6)],
  [6, () => 500 + 2 * 100],
  [7, () => (4 * 2) / choose(6, 2)],
  [8, () => rolls(4, 6).filter((digits) => new Set(digits).size === 4).length],
  [9, () => choose(4, 2) * 0.2 ** 2 * 0.8 ** 2],
  [10, () => 250 - 1.5 * 20],
  [11, () => 0.25 + 0.45],
  [12, () => 12 / 36],
  [13, null],
  [14, () => orders(5) / orders(3)],
  [15, null],
  [16, () => (1 - 0.03) ** 10],
  [17, () => rounded((100 * 0.04 * 0.9) / (0.04 * 0.9 + 0.96 * 0.05), 1)],
  [
    18,
    () =>
      chance(
        rolls(2).filter((faces) => sumOf(faces) > 8),
        (faces) => sumOf(faces) === 11,
      ),
  ],
  [19, () => 600 + 1.25 * 80],
  [20, () => choose(8, 3) - choose(6, 1)],
]);
