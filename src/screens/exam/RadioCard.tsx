import { Pressable, StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, interactions, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

interface RadioCardProps {
  title: string;
  description: string;
  selected: boolean;
  onPress: () => void;
}

/** One of several in a `radiogroup`. */
export function RadioCard({ title, description, selected, onPress }: RadioCardProps) {
  useAppColorScheme();
  const color = selected ? colors.primary : colors.track;
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      onPress={onPress}
      style={({ pressed }) => [
        styles.card,
        { borderColor: color, backgroundColor: selected ? colors.blueSoft : colors.surface },
        pressed && { opacity: interactions.pressedOpacity },
      ]}
    >
      <View style={styles.texts}>
        <AppText variant="label">{title}</AppText>
        <AppText variant="caption" tone="secondary">
          {description}
        </AppText>
      </View>
      <View style={[styles.ring, { borderColor: selected ? color : colors.iconMuted }]}>
        {selected ? <View style={[styles.dot, { backgroundColor: color }]} /> : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 60,
    paddingHorizontal: spacing.lg,
    paddingVertical: spacing.md,
    borderWidth: 1.5,
    borderRadius: radii.md,
  },
  texts: { flex: 1, gap: spacing.xxs },
  ring: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: radii.pill,
  },
  dot: { width: 10, height: 10, borderRadius: radii.pill },
});
