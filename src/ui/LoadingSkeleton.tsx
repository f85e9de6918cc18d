import type { DimensionValue, StyleProp, ViewStyle } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, radii } from '#/theme';
import { Pulse } from './Pulse';
import { useReducedMotion } from './useReducedMotion';

interface LoadingSkeletonProps {
  /** A circle is as wide as it is high. */
  width?: DimensionValue;
  height?: number;
  variant?: 'text' | 'circle' | 'card';
  size?: 'sm' | 'md' | 'lg';
  animated?: boolean;
  style?: StyleProp<ViewStyle>;
  accessibilityLabel?: string;
}

export function LoadingSkeleton({
  width = '100%',
  height: givenHeight,
  variant = 'text',
  size = 'md',
  animated = true,
  style,
  accessibilityLabel = 'Cargando contenido',
}: LoadingSkeletonProps) {
  useAppColorScheme();
  const reducedMotion = useReducedMotion();
  const isCircle = variant === 'circle';
  const height = givenHeight ?? heights[size] * (isCircle ? 2 : 1);
  const borderRadius = isCircle ? height / 2 : variant === 'card' ? radii.lg : radii.xs;
  return (
    <Pulse
      isPulsing={animated && !reducedMotion}
      accessible
      role="status"
      aria-live="polite"
      aria-label={accessibilityLabel}
      style={[{ width: isCircle ? height : width, height, borderRadius, backgroundColor: colors.track }, style]}
    />
  );
}

const heights = { sm: 12, md: 20, lg: 72 };
