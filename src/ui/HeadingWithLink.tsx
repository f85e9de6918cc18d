import { Pressable, StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { interactions, spacing } from '#/theme';
import { AppText } from './AppText';

interface HeadingWithLinkProps {
  title: string;
  subtitle?: string;
  link: string;
  onPress: () => void;
}

/** The heading of a section that shows a part of a list, with a link to all of it. */
export function HeadingWithLink({ title, subtitle, link, onPress }: HeadingWithLinkProps) {
  useAppColorScheme();
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <AppText variant="title" role="heading" aria-level={2}>
          {title}
        </AppText>
        {subtitle ? (
          <AppText variant="caption" tone="secondary">
            {subtitle}
          </AppText>
        ) : null}
      </View>
      <Pressable
        role="button"
        onPress={onPress}
        style={({ pressed }) => [styles.link, pressed && { opacity: interactions.pressedOpacity }]}
      >
        <AppText variant="label" tone="brand">
          {link}
        </AppText>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  texts: { flex: 1 },
  link: { minHeight: interactions.minTouchTarget, justifyContent: 'center', paddingHorizontal: spacing.xs },
});
