import { Pressable, StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { type SubjectId, subjects } from '#/core/subjects';
import { interactions, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

interface SubjectButtonsProps {
  /** What is chosen here, for screen readers. */
  label: string;
  chosen: readonly SubjectId[];
  onPress: (id: SubjectId) => void;
  /** Whether exactly one can be chosen. */
  isSingle?: boolean;
}

export function SubjectButtons({ label, chosen, onPress, isSingle = false }: SubjectButtonsProps) {
  useAppColorScheme();
  return (
    <View role={isSingle ? 'radiogroup' : 'group'} aria-label={label} style={styles.row}>
      {subjects.map(({ id, name, shortName, color, softColor }) => {
        const isChosen = chosen.includes(id);
        const press = () => onPress(id);
        return (
          <Pressable
            key={id}
            role={isSingle ? 'radio' : 'checkbox'}
            aria-checked={isChosen}
            aria-label={name}
            onPress={press}
            style={({ pressed }) => [
              styles.button,
              { borderColor: isChosen ? color : softColor, backgroundColor: softColor },
              pressed && { opacity: interactions.pressedOpacity },
            ]}
          >
            <AppText variant="titleSm" color={color} maxFontSizeMultiplier={1.4}>
              {shortName}
            </AppText>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: spacing.sm },
  button: {
    flex: 1,
    minHeight: 56,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2.5,
    borderRadius: radii.md,
  },
});
