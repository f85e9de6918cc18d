import { StyleSheet, View } from 'react-native';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { OptionChip } from '../OptionChip';

interface OptionRowProps<Value> {
  title: string;
  description: string;
  options: readonly { value: Value; label: string }[];
  value: Value;
  onChange: (value: Value) => void;
}

export const OptionRow = <Value extends string>({
  title,
  description,
  options,
  value,
  onChange,
}: OptionRowProps<Value>) => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <AppText variant="label">{title}</AppText>
      <AppText variant="caption" tone="secondary">
        {description}
      </AppText>
    </View>
    <View role="radiogroup" aria-label={title} style={styles.chips}>
      {options.map((option) => (
        <OptionChip
          key={option.value}
          label={option.label}
          selected={option.value === value}
          onPress={() => onChange(option.value)}
        />
      ))}
    </View>
  </View>
);

const styles = StyleSheet.create({
  row: { gap: spacing.sm, paddingVertical: spacing.md },
  texts: { gap: spacing.xxs },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
});
