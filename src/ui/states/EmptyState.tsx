import type { ReactNode } from 'react';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors } from '#/theme';
import { AppIcon } from '../AppIcon';
import { PrimaryButton } from '../PrimaryButton';
import { StatePanel, type StatePanelSize } from './StatePanel';

interface EmptyStateProps extends StatePanelSize {
  title: string;
  description?: string;
  /** In place of the variant's icon. */
  icon?: ReactNode;
  actionLabel?: string;
  onAction?: () => void;
  variant?: keyof typeof icons;
  disabled?: boolean;
  loading?: boolean;
}

export function EmptyState({
  icon,
  actionLabel,
  onAction,
  variant = 'default',
  disabled,
  loading,
  ...panel
}: EmptyStateProps) {
  useAppColorScheme();
  return (
    <StatePanel
      {...panel}
      icon={icon ?? <AppIcon name={icons[variant]} size={28} color={colors.primary} />}
      tileColor={colors.blueSoft}
      tileSize={64}
    >
      {actionLabel && onAction ? (
        <PrimaryButton
          label={actionLabel}
          fullWidth={false}
          disabled={disabled}
          loading={loading}
          onPress={onAction}
          style={{ minWidth: 180, alignSelf: 'center' }}
        />
      ) : null}
    </StatePanel>
  );
}

const icons = { default: 'sparkles', search: 'search', saved: 'bookmark' } as const;
