import type { ViewStyle } from 'react-native';

export interface AppleSignInButtonProps {
  cornerRadius: number;
  style: ViewStyle;
  onPress: () => void;
}

/** Apple's own button, which shows only on Apple devices that support it. */
export const AppleSignInButton = (_button: AppleSignInButtonProps) => null;
