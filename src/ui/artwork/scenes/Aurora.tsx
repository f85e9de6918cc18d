import { Circle, Defs, LinearGradient, Path, Stop } from 'react-native-svg';
import type { SceneProps } from './scene';

export const Aurora = ({ accent, secondary, ids }: SceneProps) => (
  <>
    <Defs>
      {Object.entries({ accent, secondary }).map(([name, color]) => (
        <LinearGradient key={name} id={ids(name)} gradientUnits="userSpaceOnUse" x1={200} y1={0} x2={340} y2={0}>
          <Stop offset={0} stopColor={color} stopOpacity={0} />
          <Stop offset={1} stopColor={color} />
        </LinearGradient>
      ))}
    </Defs>
    <Circle cx={344} cy={72} r={72} fill="#FFFFFF" opacity={0.17} />
    <Circle cx={344} cy={72} r={9} fill="#FFFFFF" />
    <Path
      d="M200 212C262 210 284 168 330 150S404 116 446 62"
      fill="none"
      stroke={`url(#${ids('secondary')})`}
      strokeWidth={34}
      opacity={0.32}
    />
    <Path
      d="M206 230C276 228 300 192 346 176S414 146 446 100"
      fill="none"
      stroke={`url(#${ids('accent')})`}
      strokeWidth={8}
      opacity={0.72}
    />
  </>
);
