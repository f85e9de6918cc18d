import { useAppFlowStore } from '#/core/appFlowStore';
import { authConfig } from '#/core/buildConfig';
import { TextLink } from './TextLink';
import { useCloseWayIn } from './useAccess';

export const AS_GUEST = 'Continuar como invitado en este dispositivo';

export function useEnterAsGuest() {
  const closeWayIn = useCloseWayIn();
  return () => {
    useAppFlowStore.getState().continueAsGuest();
    closeWayIn();
  };
}

/** One can study without an account: each form of the way in says so. */
export function GuestEntry({ disabled }: { disabled: boolean }) {
  const enter = useEnterAsGuest();
  if (!authConfig.allowGuestMode) return null;
  return (
    <TextLink label={AS_GUEST} tone="secondary" disabled={disabled} onPress={enter} style={{ alignSelf: 'center' }} />
  );
}
