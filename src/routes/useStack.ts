import { StackActions, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import type { MainTabParamList, RootStackParamList } from './routeParams';

type Route = keyof RootStackParamList;
type Parameters<Name extends Route> = undefined extends RootStackParamList[Name]
  ? [params?: RootStackParamList[Name]]
  : [params: RootStackParamList[Name]];

/** The ways from a screen or a tab to others. `useGoBack` leads back. */
export function useStack() {
  const navigation = useNavigation();
  return useMemo(
    () => ({
      /** Opens a screen on top, once: while it comes in, the one below still takes a second tap. */
      push: <Name extends Route>(name: Name, ...[params]: Parameters<Name>) => {
        if (navigation.isFocused()) navigation.dispatch(StackActions.push(name, params));
      },
      /** Gives this screen's place to another one, also while something else covers it. */
      replace: <Name extends Route>(name: Name, ...[params]: Parameters<Name>) =>
        navigation.dispatch({ ...StackActions.replace(name, params), target: navigation.getState()?.key }),
      /** Down to the tabs: to the one that was open last, or to this one. */
      openTab: (screen?: keyof MainTabParamList) =>
        navigation.dispatch(StackActions.popTo('Main', screen && { screen })),
    }),
    [navigation],
  );
}
