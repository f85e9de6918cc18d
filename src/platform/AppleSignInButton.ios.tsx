import {
  AppleAuthenticationButton,
  AppleAuthenticationButtonStyle,
  AppleAuthenticationButtonType,
  isAvailableAsync,
} from 'expo-apple-authentication';
import { useEffect, useState } from 'react';
import type { AppleSignInButtonProps } from './AppleSignInButton';

export function AppleSignInButton(button: AppleSignInButtonProps) {
  const [isAvailable, setIsAvailable] = useState(false);
  useEffect(() => {
    void isAvailableAsync().then(setIsAvailable);
  }, []);
  if (!isAvailable) return null;
  return (
    <AppleAuthenticationButton
      {...button}
      buttonType={AppleAuthenticationButtonType.SIGN_IN}
      buttonStyle={AppleAuthenticationButtonStyle.BLACK}
    />
  );
}
