import { memo } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { useAppColorScheme } from '#/core/colorScheme';
import { spokenHint } from '#/platform/spokenHint';
import type { PracticeRun } from '#/study/practice/practiceRun';
import { colors, interactions, radii, spacing } from '#/theme';
import { AppText } from '#/ui/AppText';

export const FastModeSwitch = memo(function FastModeSwitch({ run }: { run: PracticeRun }) {
  useAppColorScheme();
  const isOn = useStore(run, (state) => state.isFast);
  const { toggleFast } = run.getState();
  return (
    <Pressable
      role="switch"
      aria-checked={isOn}
      aria-label="Modo rápido sin explicación"
      {...spokenHint('Oculta la explicación inmediata y avanza automáticamente al responder.')}
      onPress={toggleFast}
      style={({ pressed }) => [
        styles.row,
        {
          borderColor: isOn ? colors.primary : colors.track,
          backgroundColor: isOn ? colors.blueSoft : colors.surface,
        },
        pressed && { opacity: interactions.pressedOpacity },
      ]}
    >
      <View style={styles.text}>
        <AppText variant="label">Modo rápido: sin explicación</AppText>
        <AppText variant="caption" tone="secondary">
          Responde y avanza automáticamente. Podrás revisar todo al finalizar.
        </AppText>
      </View>
      <View
        style={[
          styles.track,
          { backgroundColor: isOn ? colors.primary : colors.disabled, alignItems: isOn ? 'flex-end' : 'flex-start' },
        ]}
      >
        <View style={[styles.thumb, { backgroundColor: colors.surface }]} />
      </View>
    </Pressable>
  );
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    padding: spacing.md,
    borderWidth: 1,
    borderRadius: radii.md,
  },
  text: { flex: 1, gap: spacing.xxs },
  track: { width: 44, padding: 3, borderRadius: radii.pill },
  thumb: { width: 20, height: 20, borderRadius: radii.pill },
});
