import { subjectColors } from '#/theme';

/** The tones of figures and badges: the subjects' colours, which can be read as text in both schemes. */
const subjectOfTone = {
  blue: 'm1',
  turquoise: 'm2',
  purple: 'lectora',
  orange: 'ciencias',
  coral: 'historia',
} as const;

export type Tone = keyof typeof subjectOfTone;

export const toneColors = (tone: Tone) => subjectColors[subjectOfTone[tone]];
