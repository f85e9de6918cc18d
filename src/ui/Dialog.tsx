import { type ReactNode, useId } from 'react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, radii, shadows, spacing } from '#/theme';
import { AppText } from './AppText';
import { ModalWindow } from './ModalWindow';

interface DialogProps {
  visible: boolean;
  title: string;
  description?: string;
  /** Above the title. */
  icon?: ReactNode;
  maxWidth?: number;
  padding?: number;
  onBack: () => void;
  /** The buttons, one under the other. */
  children: ReactNode;
}

/** A centred question or notice that only its own buttons answer. */
export function Dialog({
  visible,
  title,
  description,
  icon,
  maxWidth = 420,
  padding = spacing.xxl,
  onBack,
  children,
}: DialogProps) {
  useAppColorScheme();
  const insets = useSafeAreaInsets();
  const descriptionId = useId();
  return (
    <ModalWindow
      visible={visible}
      name={title}
      describedBy={description ? descriptionId : undefined}
      animationType="fade"
      onBack={onBack}
    >
      <View
        style={[
          styles.backdrop,
          {
            paddingTop: insets.top + spacing.xl,
            paddingBottom: insets.bottom + spacing.xl,
            paddingLeft: insets.left + spacing.xl,
            paddingRight: insets.right + spacing.xl,
          },
        ]}
      >
        <View style={[styles.card, { maxWidth }]}>
          <ScrollView
            style={styles.scroll}
            contentContainerStyle={[styles.content, { padding }]}
            showsVerticalScrollIndicator={false}
          >
            {icon}
            <AppText variant="title" align="center" role="heading" aria-level={2}>
              {title}
            </AppText>
            {description ? (
              <AppText nativeID={descriptionId} tone="secondary" align="center">
                {description}
              </AppText>
            ) : null}
            <View style={styles.actions}>{children}</View>
          </ScrollView>
        </View>
      </View>
    </ModalWindow>
  );
}

const styles = createThemedStyleSheet(() => ({
  backdrop: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: `${colors.navyDark}8C` },
  card: {
    width: '100%',
    maxHeight: '100%',
    borderRadius: radii.xl,
    backgroundColor: colors.surface,
    ...shadows.floating,
  },
  scroll: { flexGrow: 0 },
  content: { alignItems: 'center', gap: spacing.md },
  actions: { alignSelf: 'stretch', gap: spacing.md, marginTop: spacing.xs },
}));
