import { StyleSheet, View } from 'react-native';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors, radii, spacing } from '#/theme';
import { AppIcon, type AppIconName } from './AppIcon';
import { AppText } from './AppText';
import { Dialog } from './Dialog';
import { PrimaryButton } from './PrimaryButton';
import { SecondaryButton } from './SecondaryButton';

interface ConfirmationModalProps {
  visible: boolean;
  title: string;
  description?: string;
  /** Why the confirmed action didn't succeed. */
  error?: string;
  confirmLabel?: string;
  cancelLabel?: string;
  onConfirm: () => void;
  /** Also runs on the system's back action. */
  onCancel: () => void;
  variant?: keyof typeof looks;
  size?: keyof typeof maxWidths;
  icon?: AppIconName;
  disabled?: boolean;
  /** The confirmed action is under way. */
  loading?: boolean;
}

export function ConfirmationModal({
  visible,
  title,
  description,
  error,
  confirmLabel = 'Confirmar',
  cancelLabel = 'Cancelar',
  onConfirm,
  onCancel,
  variant = 'default',
  size = 'md',
  icon,
  disabled = false,
  loading = false,
}: ConfirmationModalProps) {
  useAppColorScheme();
  const look = looks[variant];
  const color = colors[look.color];
  const isInert = disabled || loading;
  return (
    <Dialog
      visible={visible}
      title={title}
      description={description}
      icon={
        <View style={[styles.tile, { backgroundColor: `${color}14` }]}>
          <AppIcon name={icon ?? look.icon} size={28} color={color} />
        </View>
      }
      maxWidth={maxWidths[size]}
      padding={size === 'lg' ? spacing.xxxl : spacing.xxl}
      onBack={isInert ? doNothing : onCancel}
    >
      {error ? (
        <AppText role="alert" aria-live="assertive" tone="danger" align="center">
          {error}
        </AppText>
      ) : null}
      <SecondaryButton label={cancelLabel} disabled={isInert} onPress={onCancel} />
      <PrimaryButton
        label={confirmLabel}
        variant={look.button}
        disabled={disabled}
        loading={loading}
        onPress={onConfirm}
      />
    </Dialog>
  );
}

const doNothing = () => undefined;

const looks = {
  default: { color: 'primary', icon: 'info', button: 'primary' },
  danger: { color: 'danger', icon: 'trash', button: 'danger' },
  success: { color: 'success', icon: 'check', button: 'primary' },
} as const;

const maxWidths = { sm: 330, md: 420, lg: 520 };

const styles = StyleSheet.create({
  tile: { width: 56, height: 56, borderRadius: radii.lg, alignItems: 'center', justifyContent: 'center' },
});
