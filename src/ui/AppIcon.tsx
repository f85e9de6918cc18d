import { memo } from 'react';
import { IconPicture } from '#/platform/IconPicture';
import { type AppIconName, iconShapes } from './iconShapes';

export type { AppIconName };

interface AppIconProps {
  name: AppIconName;
  size?: number;
  color?: string;
  filled?: boolean;
}

export const AppIcon = memo(function AppIcon({ name, size = 24, color = '#10213D', filled = false }: AppIconProps) {
  const { body = '', lines = '', marks = '' } = iconShapes[name] ?? {};
  return <IconPicture size={size} color={color} outline={body + lines} solid={filled ? body + marks : marks} />;
});
