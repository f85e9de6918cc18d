import { Pressable } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, interactions, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

interface OptionChipProps {
  label: string;
  selected: boolean;
  onPress: () => void;
  /** One of a `radiogroup`, or of a `tablist`. */
  role?: 'radio' | 'tab';
}

export function OptionChip({ label, selected, onPress, role = 'radio' }: OptionChipProps) {
  useAppColorScheme();
  return (
    <Pressable
      role={role}
      {...{ [role === 'tab' ? 'aria-selected' : 'aria-checked']: selected }}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        selected && styles.selected,
        pressed && { opacity: interactions.pressedOpacity },
      ]}
    >
      <AppText variant="label" tone={selected ? 'brand' : 'secondary'}>
        {label}
      </AppText>
    </Pressable>
  );
}

const styles = createThemedStyleSheet(() => ({
  chip: {
    minHeight: interactions.minTouchTarget,
    justifyContent: 'center',
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderWidth: 1.5,
    borderRadius: radii.pill,
    borderColor: colors.surfaceMuted,
    backgroundColor: colors.surfaceMuted,
  },
  selected: { borderColor: colors.primary, backgroundColor: colors.blueSoft },
}));
