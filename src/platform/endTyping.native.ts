import { Keyboard } from 'react-native';

export const endTyping = () => Keyboard.dismiss();
