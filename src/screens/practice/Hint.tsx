import type { ViewProps } from 'react-native';
import { useStore } from 'zustand';
import { colors, createThemedStyleSheet, radii, spacing } from '#/theme';
import { AppIcon } from '#/ui/AppIcon';
import { AppText } from '#/ui/AppText';
import { FadeIn } from '#/ui/FadeIn';
import type { QuestionPartProps } from '../question/questionState';

export function Hint({ run, question: { hint, context }, onLayout }: QuestionPartProps & Pick<ViewProps, 'onLayout'>) {
  const isOpen = useStore(run, (state) => state.isHintOpen);
  if (!isOpen) return null;
  const advice = context
    ? 'Vuelve al fragmento e identifica la evidencia que se relaciona directamente con la pregunta.'
    : 'Descarta primero las alternativas que contradicen los datos del enunciado.';
  return (
    <FadeIn duration={250} onLayout={onLayout} style={styles.box}>
      <AppIcon name="sparkles" size={20} color={colors.warning} />
      <AppText variant="body" style={styles.text}>
        {hint || advice}
      </AppText>
    </FadeIn>
  );
}

const styles = createThemedStyleSheet(() => ({
  box: {
    flexDirection: 'row',
    gap: spacing.sm,
    padding: spacing.md,
    borderRadius: radii.md,
    backgroundColor: colors.warningSoft,
  },
  text: { flex: 1 },
}));
