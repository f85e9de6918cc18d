import { StackActions, useNavigation } from '@react-navigation/native';
import { useCallback } from 'react';

/**
 * What every "Volver" does: back when there is something to go back to, else to the tabs.
 * Called late, after the student has gone on elsewhere, it closes nothing.
 */
export function useGoBack() {
  const navigation = useNavigation();
  return useCallback(() => {
    if (!navigation.isFocused()) return;
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(StackActions.popTo('Main'));
  }, [navigation]);
}
