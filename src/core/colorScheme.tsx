import type { ComponentType } from 'react';
import { Appearance } from 'react-native';
import { create } from 'zustand';
import { resolveColorScheme, setActiveColorScheme } from '#/theme/colors';
import { useSettingsStore } from './settingsStore';

/** Read once for the whole app: each time it is asked, a browser lays out the page first, which is slow. */
const useSystemColorScheme = create(() => Appearance.getColorScheme());
Appearance.addChangeListener(({ colorScheme }) => useSystemColorScheme.setState(colorScheme, true));

/**
 * Call it first in every component that reads colours or themed styles. Without it, a component gets new colours only
 * when its parent happens to render it: memoised components and rows of lists would keep the old ones.
 */
export function useAppColorScheme() {
  const preference = useSettingsStore((state) => state.theme);
  const scheme = resolveColorScheme(preference, useSystemColorScheme());
  setActiveColorScheme(scheme);
  return { isDark: scheme === 'dark', preference, scheme };
}

/** Call it outside of components: in a render it would make a new component each time, and lose the screen's state. */
export function withAppTheme<Props extends object>(Screen: ComponentType<Props>) {
  function ThemeAware(props: Props) {
    useAppColorScheme();
    return <Screen {...props} />;
  }
  ThemeAware.displayName = `ThemeAware(${Screen.displayName || Screen.name || 'Screen'})`;
  return ThemeAware;
}
