export interface AlertButton {
  text: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
}

/**
 * Opens a dialog that its buttons close; without `buttons` it has an "OK". In browsers, the returned function closes it
 * unanswered. So does the Back button, which then runs `onBack`. On phones, only the buttons can close it.
 */
export type ShowAlert = (
  title: string,
  message?: string,
  buttons?: readonly AlertButton[],
  onBack?: () => void,
) => () => void;

export const defaultButtons: readonly AlertButton[] = [{ text: 'OK' }];
