import { useAppColorScheme } from '#/core/colorScheme';
import { colors } from '#/theme';
import { AppIcon } from '../AppIcon';
import { PrimaryButton } from '../PrimaryButton';
import { StatePanel, type StatePanelSize } from './StatePanel';

interface ErrorStateProps extends StatePanelSize {
  title?: string;
  description?: string;
  retryLabel?: string;
  onRetry?: () => void;
  variant?: keyof typeof looks;
  disabled?: boolean;
  loading?: boolean;
}

export function ErrorState({
  title = 'Algo salió mal',
  description = 'No pudimos completar esta acción. Intenta nuevamente.',
  retryLabel = 'Reintentar',
  onRetry,
  variant = 'error',
  disabled,
  loading,
  ...panel
}: ErrorStateProps) {
  useAppColorScheme();
  const look = looks[variant];
  const color = colors[look.color];
  return (
    <StatePanel
      {...panel}
      isAlert
      icon={<AppIcon name={look.icon} size={27} color={color} />}
      tileColor={`${color}14`}
      tileSize={60}
      title={title}
      titleColor={color}
      description={description}
    >
      {onRetry ? (
        <PrimaryButton
          label={retryLabel}
          variant="secondary"
          icon="retry"
          fullWidth={false}
          disabled={disabled}
          loading={loading}
          onPress={onRetry}
          style={{ minWidth: 180, alignSelf: 'center' }}
        />
      ) : null}
    </StatePanel>
  );
}

const looks = {
  error: { color: 'danger', icon: 'close' },
  warning: { color: 'warning', icon: 'flag' },
  offline: { color: 'textMuted', icon: 'info' },
} as const;
