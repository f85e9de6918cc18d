import { lightColors } from '#/theme';

export type ShareCardFormat = 'story' | 'square' | 'vertical';
export const formatAspectRatio = (format: ShareCardFormat) => ({ story: 9 / 16, square: 1, vertical: 4 / 5 })[format];

export const FORMAT_NAMES: Readonly<Record<ShareCardFormat, string>> = {
  story: 'Story 9:16',
  square: 'Cuadrado 1:1',
  vertical: 'Vertical 4:5',
};

interface CardColors {
  background: string;
  accent: string;
  text: string;
}

const { navyDark, turquoise, white, surface, blue, text, purple, orange, yellow, coral } = lightColors;

/** The same in both schemes: whoever receives a card doesn't see the app around it. */
export const SHARE_CARD_THEMES = {
  elegant: { background: navyDark, accent: turquoise, text: white },
  minimal: { background: surface, accent: blue, text },
  motivational: { background: purple, accent: white, text: white },
  energetic: { background: orange, accent: yellow, text: white },
  fun: { background: coral, accent: yellow, text: white },
  ocean: { background: '#075985', accent: '#67E8F9', text: white },
  sunset: { background: '#9A3412', accent: '#FDE68A', text: white },
  focus: { background: '#312E81', accent: '#C4B5FD', text: white },
  victory: { background: '#065F46', accent: '#FDE047', text: white },
} as const satisfies Record<string, CardColors>;
export type ShareCardTheme = keyof typeof SHARE_CARD_THEMES;

export const THEME_NAMES: Readonly<Record<ShareCardTheme, string>> = {
  elegant: 'Elegante',
  minimal: 'Minimalista',
  motivational: 'Motivacional',
  energetic: 'Energético',
  fun: 'Divertido',
  ocean: 'Océano',
  sunset: 'Atardecer',
  focus: 'Concentración',
  victory: 'Victoria',
};
