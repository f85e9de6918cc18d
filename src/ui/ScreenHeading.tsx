import { useRef } from 'react';
import type { Text } from 'react-native';
import { AppText, type AppTextProps } from './AppText';
import { useScreenStart } from './screenStart';

interface ScreenHeadingProps extends Omit<AppTextProps, 'ref'> {
  children: string;
}

/** The title of a screen. Every screen has exactly one. */
export function ScreenHeading({ children, ...text }: ScreenHeadingProps) {
  const heading = useRef<Text>(null);
  useScreenStart(heading, children);
  return (
    <AppText ref={heading} tabIndex={-1} role="heading" aria-level={1} {...text}>
      {children}
    </AppText>
  );
}
