import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { registerRootComponent } from 'expo';
import { createElement as h } from 'react';
import { Text } from 'react-native';

/** What any app of these libraries costs to open: the measure for our own start. */
const Tab = createBottomTabNavigator();
const Screen = () => h(Text, null, 'Empty');

registerRootComponent(() =>
  h(NavigationContainer, null, h(Tab.Navigator, null, h(Tab.Screen, { name: 'Practicar', component: Screen }))),
);
