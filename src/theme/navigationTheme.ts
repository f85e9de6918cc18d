import { DarkTheme, DefaultTheme, type Theme } from '@react-navigation/native';
import { darkColors, lightColors, type ThemeColors } from './colors';

const navigationTheme = (standard: Theme, colors: ThemeColors): Theme => ({
  ...standard,
  colors: {
    primary: colors.primary,
    background: colors.background,
    card: colors.surface,
    text: colors.text,
    border: colors.border,
    notification: colors.coral,
  },
});

export const lightNavigationTheme = navigationTheme(DefaultTheme, lightColors);
export const darkNavigationTheme = navigationTheme(DarkTheme, darkColors);
