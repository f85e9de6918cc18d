import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { AppText, useTextScale } from '#/ui/AppText';

/** Text with a size of its own that grows with the student's text size all the same. */
export function ScaledText({ style, ...text }: ComponentProps<typeof AppText>) {
  const scale = useTextScale();
  const { fontSize = 16, lineHeight = 24, ...look } = StyleSheet.flatten(style) ?? {};
  return <AppText {...text} style={[look, { fontSize: fontSize * scale, lineHeight: lineHeight * scale }]} />;
}
