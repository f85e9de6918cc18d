import { type ReactElement, useEffect, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';

interface SettlingViewProps extends ViewProps {
  /** What stands here now. */
  content: unknown;
}

const DOUBLE_TAP_MS = 300;

/** Takes no touches just after its content has changed: the second tap of a double tap meant what stood there before. */
export function SettlingView({ content, style, ...view }: SettlingViewProps) {
  const [settled, setSettled] = useState<unknown>();
  useEffect(() => {
    const timer = setTimeout(() => setSettled(content), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [content]);
  return <View {...view} style={[style, { pointerEvents: settled === content ? 'auto' : 'none' }]} />;
}

/** For a navigator's `screenLayout`. */
export const settlingScreen = ({ children }: { children: ReactElement }) => (
  <SettlingView content="screen" style={styles.screen}>
    {children}
  </SettlingView>
);

const styles = StyleSheet.create({ screen: { flex: 1 } });
