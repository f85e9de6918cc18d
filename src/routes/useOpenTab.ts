import { StackActions, useNavigation } from '@react-navigation/native';
import { useCallback } from 'react';
import type { MainTabParamList } from './routeParams';

/** From any screen of the stack down to one of the tabs. */
export function useOpenTab() {
  const navigation = useNavigation();
  return useCallback(
    (screen: keyof MainTabParamList) => navigation.dispatch(StackActions.popTo('Main', { screen })),
    [navigation],
  );
}
