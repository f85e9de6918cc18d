import type { ReactNode } from 'react';
import { useAppColorScheme } from '#/core/colorScheme';
import { colors } from '#/theme';
import { ScreenContainer } from './ScreenContainer';

interface ScreenProps {
  children?: ReactNode;
  scroll?: boolean;
  dark?: boolean;
  testID?: string;
}

/** The screen of a tab. It ends with free room, so that its last content doesn't touch the tab bar. */
export function Screen({ children, scroll = true, dark = false, testID }: ScreenProps) {
  useAppColorScheme();
  return (
    <ScreenContainer
      scroll={scroll}
      backgroundColor={dark ? colors.navyDark : colors.background}
      contentStyle={{ paddingBottom: 112 }}
      testID={testID}
    >
      {children}
    </ScreenContainer>
  );
}
