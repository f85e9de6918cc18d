import { StackActions, useNavigation, useNavigationState } from '@react-navigation/native';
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

/** The same, for panels that stand anywhere: nothing in a tab, nor where the way in begins. */
export function useWayBack() {
  const goBack = useGoBack();
  const hasWay = useNavigationState(
    ({ type, index, routeNames }) => type === 'stack' && (index > 0 || routeNames.includes('Main')),
  );
  return hasWay ? goBack : undefined;
}
