interface IconShape {
  /** The main outline. The filled version of the icon fills it. */
  body?: string;
  /** Further strokes. */
  lines?: string;
  /** Solid marks. In the filled version, marks on the body are cut out of it. */
  marks?: string;
}

const circle = (x: number, y: number, radius: number) =>
  `M${x - radius} ${y}a${radius} ${radius} 0 1 1 ${2 * radius} 0a${radius} ${radius} 0 1 1 ${-2 * radius} 0z`;
const dot = (x: number, y: number) => circle(x, y, 1.1);
/** As long and thick as a stroke with round ends from `x` to `end`. */
const bar = (x: number, y: number, end: number) =>
  `M${x} ${y - 0.95}H${end}a.95 .95 0 0 1 0 1.9H${x}a.95 .95 0 0 1 0-1.9z`;

/** Outlines on a 24 × 24 box, drawn with a line of 1.9. */
const shapes = {
  home: {
    body: 'M12 3.7 5 9.6V18a2.5 2.5 0 0 0 2.5 2.5h9A2.5 2.5 0 0 0 19 18V9.6z',
    lines: 'M2.9 11.3 12 3.7l9.1 7.6',
  },
  practice: {
    body: 'M4.6 17.6V5.7A2.7 2.7 0 0 1 7.3 3h11.1a1 1 0 0 1 1 1v10.9H7.3a2.7 2.7 0 0 0-2.7 2.7z',
    lines: 'M4.6 17.9A3 3 0 0 0 7.6 21h11.8v-6.1',
    marks: bar(9.2, 7, 14.8) + bar(9.2, 10.7, 12.8),
  },
  exam: {
    body: 'M8 2.9h8a3.4 3.4 0 0 1 3.4 3.4v11.4a3.4 3.4 0 0 1-3.4 3.4H8a3.4 3.4 0 0 1-3.4-3.4V6.3A3.4 3.4 0 0 1 8 2.9z',
    marks: bar(8.6, 7.9, 15.4) + bar(8.6, 12, 13.4) + bar(8.6, 16.1, 11),
  },
  progress: {
    body: circle(5, 13.6, 2.2) + circle(19, 5.2, 2.2),
    lines: 'M5 20.6v-4.7M12 20.6V9.8M19 20.6V7.4',
  },
  profile: { body: circle(12, 7.1, 4), lines: 'M4.6 20.7c.5-3.9 3.5-6.3 7.4-6.3s6.9 2.4 7.4 6.3' },
  flame: {
    body: 'M12.6 2.8c.4 3.3 2.1 4.7 3.7 6.5 1.5 1.7 2.7 3.4 2.7 5.6a7 7 0 0 1-14 0c0-2.3.9-4.2 2.2-5.6.3 1.4 1 2.3 2.1 2.3 1.5 0 2.1-1.2 1.8-2.9-.4-2.4-.1-4.3 1.5-5.9z',
  },
  bookmark: { body: 'M7.7 3h8.6a2.2 2.2 0 0 1 2.2 2.2V21L12 16.4 5.5 21V5.2A2.2 2.2 0 0 1 7.7 3z' },
  arrow: { lines: 'M4.2 12h15.6M13.4 5.6l6.4 6.4-6.4 6.4' },
  check: { lines: 'M4.6 12.7l4.8 4.8L19.6 7' },
  close: { lines: 'M6 6l12 12M18 6 6 18' },
  clock: { lines: `${circle(12, 12, 9)}M12 7.2V12l3.4 2` },
  crown: {
    body: 'M5.4 17.4 3.2 7.4l5 3.7L12 4.6l3.8 6.5 5-3.7-2.2 10z',
    lines: 'M5.8 20.9h12.4',
  },
  flag: { body: 'M5.4 4.2h14.2l-3.4 4.9 3.4 4.9H5.4z', lines: 'M5.4 21.2V3' },
  trash: {
    lines:
      'M3.8 6.4h16.4M8.8 6.4V4.9A1.9 1.9 0 0 1 10.7 3h2.6a1.9 1.9 0 0 1 1.9 1.9v1.5M5.9 6.4l.8 12.3A2.5 2.5 0 0 0 9.2 21h5.6a2.5 2.5 0 0 0 2.5-2.3l.8-12.3M10 10.8v5.8M14 10.8v5.8',
  },
  chevron: { lines: 'M9.2 5.4l6.6 6.6-6.6 6.6' },
  search: { lines: `${circle(10.8, 10.8, 7.2)}M16 16l4.9 4.9` },
  filter: { lines: 'M3.8 6.6h16.4M6.9 12h10.2M10 17.4h4' },
  bell: {
    body: 'M12 2.9a6.2 6.2 0 0 0-6.2 6.2c0 3.9-1.1 5.7-2.2 7-.5.6-.1 1.4.6 1.4h15.6c.7 0 1.1-.8.6-1.4-1.1-1.3-2.2-3.1-2.2-7A6.2 6.2 0 0 0 12 2.9z',
    lines: 'M10 21h4',
  },
  retry: { lines: 'M20.4 12a8.4 8.4 0 1 1-2.6-6.1l2.6 2.5M20.4 3.6v4.8h-4.8' },
  info: { lines: `${circle(12, 12, 9)}M12 11.6v4.8`, marks: dot(12, 7.8) },
  sparkles: {
    lines: 'M9.8 3.2c1 4.7 2.2 5.9 6.9 6.9-4.7 1-5.9 2.2-6.9 6.9-1-4.7-2.2-5.9-6.9-6.9 4.7-1 5.9-2.2 6.9-6.9z',
    marks: 'M18.2 14.1c.6 2.8 1.3 3.5 4.1 4.1-2.8.6-3.5 1.3-4.1 4.1-.6-2.8-1.3-3.5-4.1-4.1 2.8-.6 3.5-1.3 4.1-4.1z',
  },
  lock: {
    lines:
      'M7.4 10.5h9.2a2.6 2.6 0 0 1 2.6 2.6v5.3a2.6 2.6 0 0 1-2.6 2.6H7.4a2.6 2.6 0 0 1-2.6-2.6v-5.3a2.6 2.6 0 0 1 2.6-2.6zM7.8 10.5V7.2a4.2 4.2 0 0 1 8.4 0v3.3M12 14.7v2.2',
  },
  calendar: {
    lines:
      'M6.6 4.8h10.8a2.8 2.8 0 0 1 2.8 2.8v10.6a2.8 2.8 0 0 1-2.8 2.8H6.6a2.8 2.8 0 0 1-2.8-2.8V7.6a2.8 2.8 0 0 1 2.8-2.8zM8.2 2.9v3.6M15.8 2.9v3.6M3.8 9.8h16.4',
    marks: dot(8.1, 13.5) + dot(12, 13.5) + dot(15.9, 13.5) + dot(8.1, 17.2) + dot(12, 17.2),
  },
  document: {
    body: 'M7.2 3h6.4l5.8 5.8v9.6a2.6 2.6 0 0 1-2.6 2.6H7.2a2.6 2.6 0 0 1-2.6-2.6V5.6A2.6 2.6 0 0 1 7.2 3z',
    lines: 'M13.4 3.2v4.2A1.6 1.6 0 0 0 15 9h4.2',
    marks: bar(8.6, 13.1, 15.4) + bar(8.6, 16.9, 12.8),
  },
  more: { marks: circle(12, 5, 1.7) + circle(12, 12, 1.7) + circle(12, 19, 1.7) },
} satisfies Record<string, IconShape>;

export type AppIconName = keyof typeof shapes;
export const iconShapes: Record<AppIconName, IconShape> = shapes;
