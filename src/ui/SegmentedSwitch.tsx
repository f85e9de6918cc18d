import { Pressable, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, createThemedStyleSheet, interactions, radii, spacing } from '#/theme';
import { AppText } from './AppText';

interface SegmentedSwitchProps {
  label: string;
  options: readonly string[];
  /** What screen readers say in place of the options. */
  spokenOptions?: readonly string[];
  /** Its position among the options. */
  chosen: number;
  onChange: (option: number) => void;
  /** The options switch the content below, as tabs do, instead of answering a question. */
  areTabs?: boolean;
}

export function SegmentedSwitch({
  label,
  options,
  spokenOptions = options,
  chosen,
  onChange,
  areTabs = false,
}: SegmentedSwitchProps) {
  useAppColorScheme();
  return (
    <View role={areTabs ? 'tablist' : 'radiogroup'} aria-label={label} style={styles.track}>
      {options.map((option, index) => {
        const isChosen = index === chosen;
        const press = () => onChange(index);
        return (
          <Pressable
            // biome-ignore lint/suspicious/noArrayIndexKey: an option keeps its place while its text counts
            key={index}
            {...(areTabs ? { role: 'tab', 'aria-selected': isChosen } : { role: 'radio', 'aria-checked': isChosen })}
            aria-label={spokenOptions[index]}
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
