import { type ComponentType, useSyncExternalStore } from 'react';
import { Appearance } from 'react-native';
import { resolveColorScheme, setActiveColorScheme } from '#/theme/colors';
import { useSettingsStore } from './settingsStore';

function followSystem(changed: () => void) {
  const subscription = Appearance.addChangeListener(changed);
  return () => subscription.remove();
}

/** `useColorScheme` of the browser lets some components render with the old scheme after others have changed. */
const useSystemColorScheme = () => useSyncExternalStore(followSystem, Appearance.getColorScheme);

/**
 * Call it first in every component that reads colours or themed styles. A component that doesn't follows a change of
 * scheme only when its parent happens to render it: memoised ones and rows of lists would keep the old colours.
 */
export function useAppColorScheme() {
  const preference = useSettingsStore((state) => state.theme);
  const scheme = resolveColorScheme(preference, useSystemColorScheme());
  setActiveColorScheme(scheme);
  return { isDark: scheme === 'dark', preference, scheme };
}

/** Wrap screens where their module loads: wrapping during a render makes a new component and loses the screen's state. */
export function withAppTheme<Props extends object>(Screen: ComponentType<Props>) {
  function ThemeAware(props: Props) {
    useAppColorScheme();
    return <Screen {...props} />;
  }
  ThemeAware.displayName = `ThemeAware(${Screen.displayName || Screen.name || 'Screen'})`;
  return ThemeAware;
}
