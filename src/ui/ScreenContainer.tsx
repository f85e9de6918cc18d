import type { ReactNode, Ref } from 'react';
import {
  KeyboardAvoidingView,
  Platform,
  ScrollView,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { type Edge, SafeAreaView } from 'react-native-safe-area-context';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, layout } from '#/theme';

interface ScreenContainerProps {
  children?: ReactNode;
  scroll?: boolean;
  /** Stays visible below the scrolling content. */
  footer?: ReactNode;
  /** Keeps the content off the left and right edges. */
  padded?: boolean;
  backgroundColor?: string;
  /** The colour behind the status bar. With a dark header, it is the header's. */
  safeAreaColor?: string;
  /** The system insets that the screen keeps clear. */
  edges?: readonly Edge[];
  contentStyle?: StyleProp<ViewStyle>;
  testID?: string;
  accessibilityLabel?: string;
  scrollRef?: Ref<ScrollView>;
}

export function ScreenContainer({
  children,
  scroll = true,
  footer,
  padded = false,
  backgroundColor: givenBackground,
  safeAreaColor,
  edges = ['top', 'left', 'right'],
  contentStyle,
  testID,
  accessibilityLabel,
  scrollRef,
}: ScreenContainerProps) {
  useAppColorScheme();
  const backgroundColor = givenBackground ?? colors.background;
  const area = [{ backgroundColor }, padded && styles.padded, contentStyle];
  const names = { role: 'main', 'aria-label': accessibilityLabel, testID } as const;
  return (
    <SafeAreaView edges={edges} style={[styles.fill, { backgroundColor: safeAreaColor ?? backgroundColor }]}>
      {/* Android draws the app under its keyboard; an iPhone moves the scroll view itself. */}
      <KeyboardAvoidingView behavior="padding" enabled={Platform.OS === 'android'} style={styles.fill}>
        {scroll ? (
          <ScrollView
            {...names}
            ref={scrollRef}
            contentContainerStyle={[styles.grow, area]}
            showsVerticalScrollIndicator={false}
            keyboardShouldPersistTaps="handled"
            keyboardDismissMode={keyboardDismissMode}
            automaticallyAdjustKeyboardInsets={Platform.OS === 'ios'}
          >
            {children}
          </ScrollView>
        ) : (
          <View {...names} style={[styles.grow, styles.fill, area]}>
            {children}
          </View>
        )}
        {footer}
      </KeyboardAvoidingView>
    </SafeAreaView>
  );
}

const keyboardDismissMode = Platform.select({
  ios: 'interactive',
  // A browser also scrolls to show the field that has just been focused: dismissing would take the focus away again.
  web: 'none',
  default: 'on-drag',
} as const);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  grow: { flexGrow: 1 },
  padded: { paddingHorizontal: layout.screenGutter },
});
