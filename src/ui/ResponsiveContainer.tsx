import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { type ResponsiveMaxWidth, resolveResponsiveMaxWidth, useResponsiveLayout } from './responsive';

interface ResponsiveContainerProps {
  children?: ReactNode;
  maxWidth?: ResponsiveMaxWidth;
  padded?: boolean;
  style?: StyleProp<ViewStyle>;
  /** The style of the centred inner area. */
  contentStyle?: StyleProp<ViewStyle>;
  testID?: string;
}

export function ResponsiveContainer({
  children,
  maxWidth = 'standard',
  padded = false,
  style,
  contentStyle,
  testID,
}: ResponsiveContainerProps) {
  const { horizontalPadding } = useResponsiveLayout();
  return (
    <View style={[styles.area, padded && { paddingHorizontal: horizontalPadding }, style]}>
      <View testID={testID} style={[styles.content, { maxWidth: resolveResponsiveMaxWidth(maxWidth) }, contentStyle]}>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { width: '100%' },
  content: { width: '100%', alignSelf: 'center' },
});
