import { colors, palette, subjectColors } from './colors';
import {
  buttonHeights,
  gradients,
  iconSizes,
  interactions,
  layout,
  radii,
  shadows,
  spacing,
  typography,
} from './tokens';

export * from './colors';
export * from './navigationTheme';
export * from './themedStyles';
export * from './tokens';

export const theme = {
  colors,
  palette,
  gradients,
  spacing,
  radii,
  shadows,
  iconSizes,
  typography,
  buttonHeights,
  interactions,
  subjectColors,
  layout,
};
