import { Pressable, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, interactions, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

interface SegmentedSwitchProps {
  label: string;
  options: readonly string[];
  /** Its position among the options. */
  chosen: number;
  onChange: (option: number) => void;
}

export function SegmentedSwitch({ label, options, chosen, onChange }: SegmentedSwitchProps) {
  useAppColorScheme();
  return (
    <View role="radiogroup" aria-label={label} style={styles.track}>
      {options.map((option, index) => {
        const isChosen = index === chosen;
        const press = () => onChange(index);
        return (
          <Pressable
            key={option}
            role="radio"
            aria-checked={isChosen}
            onPress={press}
            style={({ pressed }) => [
              styles.segment,
              isChosen && styles.chosen,
              pressed && { opacity: interactions.pressedOpacity },
            ]}
          >
            <AppText variant="label" align="center" color={isChosen ? colors.onPrimary : colors.textMuted}>
              {option}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = createThemedStyleSheet(() => ({
  track: {
    flexDirection: 'row',
    padding: spacing.xs,
    borderRadius: radii.md,
    backgroundColor: colors.surfaceMuted,
  },
  segment: {
    flex: 1,
    minHeight: interactions.minTouchTarget,
    justifyContent: 'center',
    paddingHorizontal: spacing.sm,
    borderRadius: radii.sm,
  },
  chosen: { backgroundColor: colors.primarySolid },
}));
