import type { ViewStyle } from 'react-native';

export interface AppleSignInButtonProps {
  cornerRadius: number;
  style: ViewStyle;
  onPress: () => void;
}

/** Apple's own button, on its devices that can sign in that way. */
export const AppleSignInButton = (_button: AppleSignInButtonProps) => null;
