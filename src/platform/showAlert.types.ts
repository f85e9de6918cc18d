export interface AlertButton {
  text: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
}

/**
 * Opens a dialog that only its buttons close; without `buttons` it has an "OK". In browsers the returned function
 * closes it unanswered; on phones that does nothing.
 */
export type ShowAlert = (title: string, message?: string, buttons?: readonly AlertButton[]) => () => void;

export const defaultButtons: readonly AlertButton[] = [{ text: 'OK' }];
