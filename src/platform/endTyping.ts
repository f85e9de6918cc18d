import { Keyboard } from 'react-native';

/** Takes the keyboard off a touch screen. At a real one the field stays open, for the student to type over what is refused. */
export function endTyping() {
  const field = document.activeElement;
  if (!matchMedia('(pointer: fine)').matches) Keyboard.dismiss();
  else if (field instanceof HTMLInputElement) field.select();
}
