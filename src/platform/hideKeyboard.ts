import { Keyboard } from 'react-native';

/** Takes the keyboard off a touch screen. Who types on a real one stays in her field. */
export function hideKeyboard() {
  if (!matchMedia('(pointer: fine)').matches) Keyboard.dismiss();
}
