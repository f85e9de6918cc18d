import { Keyboard } from 'react-native';

/** Takes the keyboard off a touch screen. Who types on a real one stays in her field, and replaces what she typed there. */
export function hideKeyboard() {
  const field = document.activeElement;
  if (!matchMedia('(pointer: fine)').matches) Keyboard.dismiss();
  else if (field instanceof HTMLInputElement) field.select();
}
