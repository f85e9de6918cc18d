import type { ComponentProps } from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { AppText, useTextScale } from '#/ui/AppText';

/** Text with a size of its own that grows with the student's text size all the same. */
export function ScaledText({ style, ...text }: ComponentProps<typeof AppText>) {
  const scale = useTextScale();
  const { fontSize = 16, lineHeight = 24, ...look } = StyleSheet.flatten(style) ?? {};
  return <AppText {...text} style={[look, { fontSize: fontSize * scale, lineHeight: lineHeight * scale }]} />;
}

/** How much larger than usual the student reads, the system's text size included: for what has to hold text. */
export const useReadingScale = () => useTextScale() * Math.min(2, useWindowDimensions().fontScale);
