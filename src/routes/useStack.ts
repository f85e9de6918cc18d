import { StackActions, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import type { MainTabParamList, RootStackParamList } from './routeParams';

type Route = keyof RootStackParamList;
type Parameters<Name extends Route> = undefined extends RootStackParamList[Name]
  ? [params?: RootStackParamList[Name]]
  : [params: RootStackParamList[Name]];

/** Opens other screens from a screen or a tab. `useGoBack` leads back. */
export function useStack() {
  const navigation = useNavigation();
  return useMemo(
    () => ({
      /** Opens a screen on top, once: while it slides in, the one below still receives a second tap. */
      push: <Name extends Route>(name: Name, ...[params]: Parameters<Name>) => {
        if (navigation.isFocused()) navigation.dispatch(StackActions.push(name, params));
      },
      /** Replaces this screen by another one, also while something else covers it. */
      replace: <Name extends Route>(name: Name, ...[params]: Parameters<Name>) =>
        navigation.dispatch({ ...StackActions.replace(name, params), target: navigation.getState()?.key }),
      /** Closes all screens above the tabs, and shows this tab or the one that was open last. */
      openTab: (screen?: keyof MainTabParamList) =>
        navigation.dispatch(StackActions.popTo('Main', screen && { screen })),
    }),
    [navigation],
  );
}
