import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { showAlert } from '#/platform/showAlert';
import { useExamSessionStore } from '#/study/exams/examSessionStore';

/** Asks before a running exam is left, whatever leads away from it. */
export function useLeaveGuard(sessionId: string) {
  const navigation = useNavigation();
  useEffect(() => {
    let isAsking = false;
    let mayLeave = false;
    return navigation.addListener('beforeRemove', (event) => {
      // As it stands at this moment: an exam that has just been handed in gives way to its result.
      const isRunning = useExamSessionStore.getState().sessions[sessionId]?.status === 'active';
      if (!isRunning || mayLeave) return;
      event.preventDefault();
      if (isAsking) return;
      isAsking = true;
      const answered = (leaves: boolean) => () => {
        isAsking = false;
        mayLeave = leaves && navigation.isFocused(); // Not when the exam ended while the question stood there.
        if (mayLeave) navigation.dispatch(event.data.action);
      };
      showAlert('¿Salir del simulacro?', 'Tu simulacro seguirá guardado y el tiempo continuará corriendo.', [
        { text: 'Continuar simulacro', style: 'cancel', onPress: answered(false) },
        { text: 'Salir', style: 'destructive', onPress: answered(true) },
      ]);
    });
  }, [navigation, sessionId]);
}
