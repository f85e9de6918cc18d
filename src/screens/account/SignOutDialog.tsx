import { signOut } from '#/account/authFacade';
import { showAlert } from '#/platform/showAlert';
import { ConfirmationModal } from '#/ui/ConfirmationModal';
import { useAction } from '#/ui/useAction';

interface SignOutDialogProps {
  visible: boolean;
  onClose: () => void;
  onSignedOut?: () => void;
}

/** After signing out, the sign-in screens replace the app by themselves. */
export function SignOutDialog({ visible, onClose, onSignedOut }: SignOutDialogProps) {
  const { run, isBusy } = useAction();

  const leave = () =>
    run(
      async () => {
        await signOut();
        onSignedOut?.();
        onClose();
      },
      () => showAlert('No pudimos cerrar la sesión', 'Revisa tu conexión e inténtalo nuevamente.'),
    );

  return (
    <ConfirmationModal
      visible={visible}
      variant="danger"
      icon="retry"
      title="¿Cerrar sesión?"
      description="Volverás a la pantalla de acceso. Tus datos sincronizados seguirán asociados a tu cuenta."
      confirmLabel="Cerrar sesión"
      loading={isBusy}
      onConfirm={leave}
      onCancel={onClose}
    />
  );
}
