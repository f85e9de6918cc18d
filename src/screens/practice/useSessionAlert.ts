import { useNavigation } from '@react-navigation/native';
import { useCallback, useEffect, useRef } from 'react';
import { showAlert } from '#/platform/showAlert';
import type { AlertButton } from '#/platform/showAlert.types';

/** An alert about this screen: it closes together with it, and on another screen its buttons do nothing else. */
export function useSessionAlert() {
  const navigation = useNavigation();
  const takeBack = useRef(() => {});
  useEffect(() => () => takeBack.current(), []);
  return useCallback(
    (title: string, message: string, buttons?: readonly AlertButton[], onBack?: () => void) => {
      takeBack.current = showAlert(
        title,
        message,
        buttons?.map((button) => ({ ...button, onPress: () => navigation.isFocused() && button.onPress?.() })),
        onBack,
      );
    },
    [navigation],
  );
}
