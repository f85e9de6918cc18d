import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { registerRootComponent } from 'expo';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useAppColorScheme, withAppTheme } from '#/core/colorScheme';
import { useSettingsStore } from '#/core/settingsStore';
import { DesignSystemScreen } from '#/screens/gallery/DesignSystemScreen';
import { darkNavigationTheme, lightNavigationTheme } from '#/theme';
import { AlertHost } from '#/ui/AlertHost';
import { Drawings } from './Drawings';
import { Headers } from './Headers';
import { Looks } from './Looks';
import { Overlays } from './Overlays';
import { Questions } from './Questions';
import { States } from './States';

const pages = {
  gallery: DesignSystemScreen,
  looks: Looks,
  headers: Headers,
  drawings: Drawings,
  overlays: Overlays,
  states: States,
  questions: Questions,
};

/** The address tells what to show: #page/scheme/textSize */
const [page, scheme, textSize] = location.hash.slice(1).split('/');
const settings = useSettingsStore.getState();
settings.setTheme(scheme === 'dark' ? 'dark' : 'light');
settings.setTextSize(textSize === 'extra_large' ? 'extra_large' : 'normal');

const Stack = createNativeStackNavigator();
const Page = withAppTheme(pages[page as keyof typeof pages] ?? DesignSystemScreen);

function Workbench() {
  const { isDark } = useAppColorScheme();
  return (
    <SafeAreaProvider>
      <NavigationContainer theme={isDark ? darkNavigationTheme : lightNavigationTheme}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="Page" component={Page} />
          <Stack.Screen name="Elsewhere" component={Headers} />
        </Stack.Navigator>
        <AlertHost />
      </NavigationContainer>
    </SafeAreaProvider>
  );
}

registerRootComponent(Workbench);
