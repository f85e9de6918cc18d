import { useAppFlowStore } from '#/core/appFlowStore';
import { authConfig } from '#/core/buildConfig';
import { TextLink } from './TextLink';
import { useCloseWayIn } from './useAccess';

/** The way into the app without an account, below every sign-in form. */
export function GuestEntry({ disabled }: { disabled: boolean }) {
  const closeWayIn = useCloseWayIn();
  if (!authConfig.allowGuestMode) return null;
  const enter = () => {
    useAppFlowStore.getState().continueAsGuest();
    closeWayIn();
  };
  return (
    <TextLink
      label="Continuar como invitado en este dispositivo"
      tone="secondary"
      disabled={disabled}
      onPress={enter}
      style={{ alignSelf: 'center' }}
    />
  );
}
