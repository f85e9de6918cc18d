export interface AlertButton {
  text: string;
  onPress?: () => void;
  style?: 'default' | 'cancel' | 'destructive';
}

/**
 * Asks or tells something that only its buttons answer. Without buttons of its own it has one: "OK".
 * What it returns takes an unanswered alert back; a phone keeps its own.
 */
export type ShowAlert = (title: string, message?: string, buttons?: readonly AlertButton[]) => () => void;

export const defaultButtons: readonly AlertButton[] = [{ text: 'OK' }];
