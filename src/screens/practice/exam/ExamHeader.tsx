import { StyleSheet, View } from 'react-native';
import { useGoBack } from '#/routes/useGoBack';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { IconButton } from '#/ui/IconButton';
import { ProgressBar } from '#/ui/ProgressBar';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import { ExamClock } from './ExamClock';
import { type ExamPartProps, useCurrentQuestion } from './examState';

export function ExamHeader(exam: ExamPartProps) {
  const number = useCurrentQuestion(exam).position + 1;
  const count = exam.questions.length;
  return (
    <ResponsiveContainer maxWidth="wide" contentStyle={styles.header}>
      <IconButton
        icon="close"
        size="sm"
        variant="ghost"
        accessibilityLabel="Salir del simulacro"
        onPress={useGoBack()}
      />
      <View style={styles.progress}>
        <AppText variant="micro" tone="secondary">
          {`PREGUNTA ${number} DE ${count}`}
        </AppText>
        <ProgressBar value={number} max={count} size="sm" />
      </View>
      <ExamClock {...exam} />
    </ResponsiveContainer>
  );
}

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
  },
  progress: { flex: 1, gap: spacing.xs },
});
