import { Keyboard } from 'react-native';

/** Closes a touch screen's keyboard. With a real keyboard it selects the field's text, so that typing replaces it. */
export function closeKeyboard() {
  const field = document.activeElement;
  if (!matchMedia('(pointer: fine)').matches) Keyboard.dismiss();
  else if (field instanceof HTMLInputElement) field.select();
}
