import { clamp, round } from '#/core/numbers';
import type { QuestionChart } from '#/study/questions/richContentSchema';

export const CHART_WIDTH = 320;
const MARGINS = { top: 28, right: 18, bottom: 40, left: 44 };

/** Where everything of a chart stands, in units of a drawing that is `CHART_WIDTH` wide. */
export function layoutChart({ type, points }: QuestionChart, height: number, textSize: number) {
  const { top, right, bottom, left } = MARGINS;
  const plotWidth = CHART_WIDTH - left - right;
  const plotHeight = height - top - bottom;
  const slot = plotWidth / points.length;
  const xs = valueRange(points.map(({ x }) => x));
  const ys = valueRange(points.map(({ y }) => y));
  // Years and the like would crowd at the right edge if their axis began at 0.
  const spread = xs.greatest - xs.least;
  const xFrom = spread > 0 && xs.least > spread ? xs.least : xs.from;

  const marks = points.map(({ x, y, label = numberText(x) }, at) => ({
    label,
    // Bars stand at equal distances: placed by their x value, they would cover one another and the axis.
    x: left + (type === 'bar' ? (at + 0.5) * slot : ((x - xFrom) / (xs.to - xFrom)) * plotWidth),
    y: top + (1 - (y - ys.from) / (ys.to - ys.from)) * plotHeight,
  }));
  const longestLabel = Math.max(...marks.map(({ label }) => label.length));
  const labelSize = clamp(slot / (longestLabel * CHARACTER_WIDTH), 8, textSize);
  return {
    plot: { left, right: left + plotWidth, top, bottom: top + plotHeight },
    barWidth: Math.max(14, slot - 12),
    gridLines: [0, 0.25, 0.5, 0.75, 1].map((share) => ({
      y: top + plotHeight * share,
      label: numberText(ys.to - share * (ys.to - ys.from)),
    })),
    marks,
    labelSize,
    labelled: withoutOverlap(marks, labelSize),
  };
}

/** The range always includes 0 and 1, so it is never empty. */
function valueRange(values: number[]) {
  const least = Math.min(...values);
  const greatest = Math.max(...values);
  return { least, greatest, from: Math.min(0, least), to: Math.max(1, greatest) };
}

/** The width of an average character, as a share of the text's size. */
const CHARACTER_WIDTH = 0.56;

function withoutOverlap<Mark extends { x: number; label: string }>(marks: Mark[], textSize: number) {
  const shown: Mark[] = [];
  for (const mark of marks) {
    const isFree = shown.every(({ x, label }) => {
      const needed = ((label.length + mark.label.length) / 2) * CHARACTER_WIDTH * textSize;
      return Math.abs(x - mark.x) >= needed;
    });
    if (isFree) shown.push(mark);
  }
  return shown;
}

/** Writes no points between thousands, since years are values too. */
export const numberText = (value: number) => String(round(value, 2)).replace('.', ',');
