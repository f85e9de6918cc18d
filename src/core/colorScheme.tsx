import type { ComponentType } from 'react';
import { Appearance } from 'react-native';
import { create } from 'zustand';
import { resolveColorScheme, setActiveColorScheme } from '#/theme/colors';
import { useSettingsStore } from './settingsStore';

/** Asked once and followed for the whole app: a browser lays the page out before it answers. */
const useSystemColorScheme = create(() => Appearance.getColorScheme());
Appearance.addChangeListener(({ colorScheme }) => useSystemColorScheme.setState(colorScheme, true));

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
