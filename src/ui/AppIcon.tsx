import { memo } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Path } from 'react-native-svg';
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
  const outline = body + lines;
  const solid = filled ? body + marks : marks;
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24" aria-hidden style={styles.icon}>
      {outline ? (
        <Path d={outline} fill="none" stroke={color} strokeWidth={1.9} strokeLinecap="round" strokeLinejoin="round" />
      ) : null}
      {solid ? <Path d={solid} fill={color} fillRule="evenodd" /> : null}
    </Svg>
  );
});

/** Beside a long text a browser would squeeze the icon. */
const styles = StyleSheet.create({ icon: { flexShrink: 0 } });
