import { useAppFlowStore } from '#/core/appFlowStore';
import { authConfig } from '#/core/buildConfig';
import { TextLink } from './TextLink';
import { useCloseWayIn } from './useAccess';

/** One can study without an account: each form of the way in says so. */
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
