import { useNavigation } from '@react-navigation/native';
import { useCallback } from 'react';
import { showAlert } from '#/platform/showAlert';
import type { AlertButton } from '#/platform/showAlert.types';

/** An alert about the practice on this screen. Answered after the student was taken elsewhere, it only closes. */
export function useSessionAlert() {
  const navigation = useNavigation();
  return useCallback(
    (title: string, message: string, buttons: readonly AlertButton[]) =>
      showAlert(
        title,
        message,
        buttons.map((button) => ({ ...button, onPress: () => navigation.isFocused() && button.onPress?.() })),
      ),
    [navigation],
  );
}
