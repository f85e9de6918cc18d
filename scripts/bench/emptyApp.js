import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { registerRootComponent } from 'expo';
import { createElement as h } from 'react';
import { Text } from 'react-native';

/** An app that does nothing, with the same libraries: our own start is compared with it. */
const Tab = createBottomTabNavigator();
const Screen = () => h(Text, null, 'Empty');

registerRootComponent(() =>
  h(NavigationContainer, null, h(Tab.Navigator, null, h(Tab.Screen, { name: 'Practicar', component: Screen }))),
);
