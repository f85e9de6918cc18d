import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { subjectById } from '#/core/subjects';
import { useGoBack } from '#/routes/useGoBack';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { IconButton } from '#/ui/IconButton';
import { ProgressBar } from '#/ui/ProgressBar';
import { ResponsiveContainer } from '#/ui/ResponsiveContainer';
import { Countdown } from './Countdown';
import { type QuestionPartProps, useMark } from './questionState';
import { useSessionAlert } from './useSessionAlert';

export function SessionHeader({ run, question }: QuestionPartProps) {
  const number = run.questions.indexOf(question) + 1;
  const count = run.questions.length;
  const { name, color } = subjectById(question.subjectId);
  const isTimed = useStore(run, ({ remainingSeconds }) => remainingSeconds !== undefined);
  const ask = useSessionAlert();
  const goBack = useGoBack();

  const abandon = () => {
    if (run.getState().isOver) return; // The time ran out while the question stood there.
    goBack();
    usePracticeSessionStore.getState().updateSessionStatus(run.sessionId, 'abandoned');
  };
  const leave = () =>
    ask('¿Salir de la práctica?', 'La sesión quedará guardada como abandonada.', [
      { text: 'Seguir estudiando', style: 'cancel' },
      { text: 'Salir', style: 'destructive', onPress: abandon },
    ]);

  return (
    <ResponsiveContainer maxWidth="wide" contentStyle={styles.header}>
      <IconButton icon="close" size="sm" variant="ghost" accessibilityLabel="Salir" onPress={leave} />
      <View style={styles.progress}>
        <View style={styles.captions}>
          <AppText variant="label" numberOfLines={1} style={styles.subject}>
            {name}
          </AppText>
          <AppText variant="caption" tone="secondary" style={styles.count}>
            {`${number} de ${count}`}
          </AppText>
        </View>
        <ProgressBar value={number} max={count} size="sm" color={color} />
      </View>
      {isTimed ? <Countdown run={run} /> : <MarkButton run={run} question={question} />}
    </ResponsiveContainer>
  );
}

function MarkButton(part: QuestionPartProps) {
  const { isMarked, toggleMarked } = useMark(part);
  return (
    <IconButton
      icon="bookmark"
      size="sm"
      variant="ghost"
      accessibilityLabel={isMarked ? 'Quitar marca de la pregunta' : 'Marcar pregunta'}
      selected={isMarked}
      onPress={toggleMarked}
    />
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
  captions: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.sm },
  subject: { flex: 1 },
  count: { flexShrink: 0 },
});
