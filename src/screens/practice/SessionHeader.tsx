import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { subjectById } from '#/core/subjects';
import { useGoBack } from '#/routes/useGoBack';
import { usePracticeSessionStore } from '#/study/practice/practiceSessionStore';
import { spacing } from '#/theme';
import { AppText } from '#/ui/AppText';
import { IconButton } from '#/ui/IconButton';
import { Countdown } from '../question/Countdown';
import { type QuestionPartProps, useMark } from '../question/questionState';
import { TopBar } from '../question/TopBar';
import { useSessionAlert } from './useSessionAlert';

export function SessionHeader({ run, question }: QuestionPartProps) {
  const number = run.questions.indexOf(question) + 1;
  const count = run.questions.length;
  const { name, color } = subjectById(question.subjectId);
  const isTimed = useStore(run, ({ remainingSeconds }) => remainingSeconds !== undefined);
  const ask = useSessionAlert();
  const goBack = useGoBack();

  const abandon = () => {
    if (run.getState().isOver) return; // The time ran out while the alert was open.
    goBack();
    usePracticeSessionStore.getState().updateSessionStatus(run.sessionId, 'abandoned');
  };
  const leave = () =>
    ask('¿Salir de la práctica?', 'La sesión quedará guardada como abandonada.', [
      { text: 'Seguir estudiando', style: 'cancel' },
      { text: 'Salir', style: 'destructive', onPress: abandon },
    ]);

  return (
    <TopBar
      leaveLabel="Salir"
      onLeave={leave}
      number={number}
      count={count}
      color={color}
      right={isTimed ? <Countdown run={run} /> : <MarkButton run={run} question={question} />}
    >
      <View style={styles.captions}>
        <AppText variant="label" numberOfLines={1} style={styles.subject}>
          {name}
        </AppText>
        <AppText variant="caption" tone="secondary" style={styles.count}>
          {`${number} de ${count}`}
        </AppText>
      </View>
    </TopBar>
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
  captions: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: spacing.sm },
  subject: { flex: 1 },
  count: { flexShrink: 0 },
});
