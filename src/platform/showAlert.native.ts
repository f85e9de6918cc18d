// biome-ignore lint/style/noRestrictedImports: this is the one place where the system's dialog is opened
import { Alert } from 'react-native';
import { defaultButtons, type ShowAlert } from './showAlert.types';

export const showAlert: ShowAlert = (title, message, buttons = defaultButtons) => {
  Alert.alert(title, message, [...buttons], { cancelable: false });
  return () => undefined;
};
