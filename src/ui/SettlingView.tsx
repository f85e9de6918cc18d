import { type ReactElement, useEffect, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { useScreenIsFocused } from './useScreenIsFocused';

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

interface ScreenProps {
  children: ReactElement;
}

/** For a navigator's `screenLayout`: screens settle when they open, and when the student comes back to them. */
export const settlingScreen = ({ children }: ScreenProps) => <SettlingScreen>{children}</SettlingScreen>;

const SettlingScreen = ({ children }: ScreenProps) => (
  <SettlingView content={useScreenIsFocused()} style={styles.screen}>
    {children}
  </SettlingView>
);

const styles = StyleSheet.create({ screen: { flex: 1 } });
