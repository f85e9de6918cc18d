import { signOut } from '#/account/authFacade';
import { showAlert } from '#/platform/showAlert';
import { ConfirmationModal } from '#/ui/ConfirmationModal';
import { useAction } from '#/ui/useAction';

interface SignOutDialogProps {
  visible: boolean;
  onClose: () => void;
  onConfirm?: () => void;
}

/** Signing out ends this run of the app: nothing comes after it here. */
export function SignOutDialog({ visible, onClose, onConfirm }: SignOutDialogProps) {
  const { run, isBusy } = useAction();

  const leave = () =>
    run(
      async () => {
        onConfirm?.();
        await signOut();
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
