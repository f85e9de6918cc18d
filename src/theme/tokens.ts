import { Platform, type TextStyle, type ViewStyle } from 'react-native';
import { palette } from './colors';

export const spacing = {
  none: 0,
  xxs: 2,
  xs: 4,
  sm: 8,
  md: 12,
  lg: 16,
  xl: 20,
  xxl: 24,
  xxxl: 32,
  huge: 40,
  giant: 48,
} as const;

export const radii = { none: 0, xs: 8, sm: 12, md: 16, lg: 22, xl: 28, xxl: 34, pill: 999 } as const;

export const iconSizes = { xs: 14, sm: 18, md: 24, lg: 30, xl: 40, xxl: 56 } as const;

export const buttonHeights = { sm: 44, md: 48, lg: 52 } as const;

export const interactions = {
  pressedOpacity: 0.84,
  pressedScale: 0.98,
  disabledOpacity: 0.46,
  loadingOpacity: 0.72,
  focusBorderWidth: 3,
  minTouchTarget: 44,
} as const;

export const layout = {
  screenGutter: spacing.xl,
  maxContentWidth: 720,
  bottomTabHeight: 72,
  headerMinHeight: 200,
} as const;

const shadow = (height: number, shadowRadius: number, shadowOpacity: number, elevation: number): ViewStyle =>
  Platform.select<ViewStyle>({
    ios: { shadowColor: palette.navyDark, shadowOffset: { width: 0, height }, shadowOpacity, shadowRadius },
    android: { elevation, shadowColor: palette.navyDark },
    default: {},
  });

export const shadows = {
  none: {} as ViewStyle,
  soft: shadow(5, 14, 0.08, 4),
  card: shadow(11, 24, 0.12, 9),
  elevated: shadow(16, 34, 0.15, 13),
  floating: shadow(22, 44, 0.18, 18),
};

export const fontFamilies = Platform.select({
  android: { regular: 'sans-serif', medium: 'sans-serif-medium', bold: 'sans-serif' },
  default: { regular: 'System', medium: 'System', bold: 'System' },
});

export const fontSizes = {
  micro: 10,
  caption: 12,
  bodySm: 14,
  body: 15,
  titleSm: 17,
  title: 20,
  heading: 24,
  display: 30,
  score: 44,
} as const;

const textStyle = (fontSize: number, lineHeight: number, fontWeight: TextStyle['fontWeight']) => ({
  fontSize,
  lineHeight,
  fontWeight,
  fontFamily: fontWeight === '400' ? fontFamilies.regular : fontFamilies.medium,
});

export const typography = {
  fontFamily: { ...fontFamilies, heavy: fontFamilies.bold },
  size: { caption: fontSizes.caption, body: fontSizes.bodySm, title: fontSizes.title, display: fontSizes.heading },
  styles: {
    micro: textStyle(fontSizes.micro, 14, '700'),
    caption: textStyle(fontSizes.caption, 16, '500'),
    bodySm: textStyle(fontSizes.bodySm, 19, '400'),
    body: textStyle(fontSizes.body, 21, '400'),
    label: textStyle(14, 18, '700'),
    titleSm: textStyle(fontSizes.titleSm, 22, '700'),
    title: textStyle(fontSizes.title, 26, '800'),
    heading: textStyle(fontSizes.heading, 30, '800'),
    display: textStyle(fontSizes.display, 36, '900'),
    score: textStyle(fontSizes.score, 48, '900'),
  },
};

/** From the first colour stop to the last. */
export const gradients = {
  primary: ['#0D55EF', '#2378FF'],
  navy: ['#021A46', '#06377D'],
  turquoise: ['#0AACAA', '#20D7CD'],
  purple: ['#7131E8', '#A56BFF'],
  orange: ['#F18A00', '#FFB647'],
  coral: ['#F34D59', '#FF7A77'],
  heroOverlay: ['rgba(2,26,70,0.84)', 'rgba(3,36,92,0.28)'],
} as const;
