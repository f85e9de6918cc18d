import { Appearance } from 'react-native';

/** Keyboard, dialogs and menus of the phone follow the app's scheme. */
export function overrideAppearance(preference: 'light' | 'dark' | 'system') {
  Appearance.setColorScheme(preference === 'system' ? 'unspecified' : preference);
}
