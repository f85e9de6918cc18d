import type { ComponentProps } from 'react';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors } from '#/theme';
import { AppText } from './AppText';

type BrandProps = Pick<ComponentProps<typeof AppText>, 'variant' | 'style'> & { onDark?: boolean };

/** The name of the app as it heads its screens. */
export function Brand({ onDark = false, ...text }: BrandProps) {
  useAppColorScheme();
  return (
    <AppText {...text} tone={onDark ? 'inverse' : 'primary'} numberOfLines={1}>
      Quillora{' '}
      <AppText {...text} color={onDark ? colors.turquoise : colors.turquoiseText}>
        Chile
      </AppText>
    </AppText>
  );
}
