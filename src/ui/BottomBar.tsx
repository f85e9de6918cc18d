import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, spacing } from '#/theme';
import { ResponsiveContainer } from './ResponsiveContainer';
import type { ResponsiveMaxWidth } from './responsive';

interface BottomBarProps {
  children: ReactNode;
  /** The maximum width of the content above, so that both begin at the same edge. */
  maxWidth?: ResponsiveMaxWidth;
  contentStyle?: StyleProp<ViewStyle>;
}

/** Stays visible below the scrolling content, in reach of the thumb and above the system's own bar. */
export function BottomBar({ children, maxWidth, contentStyle }: BottomBarProps) {
  useAppColorScheme();
  const { bottom } = useSafeAreaInsets();
  return (
    <ResponsiveContainer
      maxWidth={maxWidth}
      style={[styles.bar, { paddingBottom: bottom }]}
      contentStyle={[styles.content, contentStyle]}
    >
      {children}
    </ResponsiveContainer>
  );
}

const styles = createThemedStyleSheet(() => ({
  bar: { borderTopWidth: 1, borderTopColor: colors.track, backgroundColor: colors.surface },
  content: { gap: spacing.sm, paddingHorizontal: spacing.lg, paddingVertical: spacing.sm },
}));
