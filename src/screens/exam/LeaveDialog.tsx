import { type NavigationAction, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useExamSessionStore } from '#/study/exams/examSessionStore';
import { ConfirmationModal } from '#/ui/ConfirmationModal';

/** Asks before a running exam is left, whatever leads away from it. When the exam ends, the question goes too. */
export function LeaveDialog({ sessionId }: { sessionId: string }) {
  const navigation = useNavigation();
  /** Where the student was going. */
  const [way, setWay] = useState<NavigationAction>();
  const [mayLeave, setMayLeave] = useState(false);
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        // As it stands at this moment: an exam that has just been handed in gives way to its result.
        const isRunning = useExamSessionStore.getState().sessions[sessionId]?.status === 'active';
        if (!isRunning || mayLeave) return;
        event.preventDefault();
        setWay(event.data.action);
      }),
    [navigation, sessionId, mayLeave],
  );
  useEffect(() => {
    if (mayLeave && way) navigation.dispatch(way);
  }, [mayLeave, way, navigation]);
  return (
    <ConfirmationModal
      visible={way !== undefined && !mayLeave}
      variant="danger"
      icon="clock"
      title="¿Salir del simulacro?"
      description="Tu simulacro seguirá guardado y el tiempo continuará corriendo."
      confirmLabel="Salir"
      cancelLabel="Continuar simulacro"
      onConfirm={() => setMayLeave(true)}
      onCancel={() => setWay(undefined)}
    />
  );
}
