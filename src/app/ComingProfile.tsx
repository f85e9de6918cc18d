import { useState } from 'react';
import { signOut } from '#/account/authFacade';
import { isFirebaseConfigured } from '#/account/firebaseConfig';
import { useAuthSession } from '#/account/useAuthSession';
import { telemetryService } from '#/core/telemetryService';
import { useStack } from '#/routes/useStack';
import { spacing } from '#/theme';
import { AppCard } from '#/ui/AppCard';
import { AppText } from '#/ui/AppText';
import { ConfirmationModal } from '#/ui/ConfirmationModal';
import { PrimaryButton } from '#/ui/PrimaryButton';
import { ScreenContainer } from '#/ui/ScreenContainer';
import { SecondaryButton } from '#/ui/SecondaryButton';
import { ComingPanel } from './ComingScreen';

/** Until there is a profile screen: who is signed in, and the ways in and out. */
export const ComingProfile = () => (
  <ScreenContainer padded contentStyle={{ justifyContent: 'center', gap: spacing.md }}>
    {isFirebaseConfigured() ? <Account /> : null}
    <ComingPanel />
  </ScreenContainer>
);

function Account() {
  const { session } = useAuthSession();
  const { push } = useStack();
  const [isAsked, setIsAsked] = useState(false);
  const [isLeaving, setIsLeaving] = useState(false);

  async function leave() {
    setIsLeaving(true);
    try {
      await signOut();
      setIsAsked(false);
    } catch (error) {
      telemetryService.recordError(error); // The question stays: the student can try again.
    } finally {
      setIsLeaving(false);
    }
  }

  return (
    <AppCard size="lg" style={{ gap: spacing.md }}>
      <AppText variant="titleSm">{session ? session.displayName || 'Tu cuenta' : 'Estudias como invitado'}</AppText>
      <AppText tone="secondary">{session?.email ?? 'Tu progreso se guarda solo en este dispositivo.'}</AppText>
      {session ? (
        <SecondaryButton label="Cerrar sesión" onPress={() => setIsAsked(true)} />
      ) : (
        <PrimaryButton label="Iniciar sesión" onPress={() => push('Auth', { screen: 'Login' })} />
      )}
      <ConfirmationModal
        visible={isAsked}
        variant="danger"
        icon="retry"
        title="¿Cerrar sesión?"
        description="Volverás a la pantalla de acceso. Tus datos sincronizados seguirán asociados a tu cuenta."
        confirmLabel="Cerrar sesión"
        loading={isLeaving}
        onConfirm={leave}
        onCancel={() => setIsAsked(false)}
      />
    </AppCard>
  );
}
