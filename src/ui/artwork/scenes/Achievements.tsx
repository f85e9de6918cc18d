import { Circle, Defs, Path, RadialGradient, Stop } from 'react-native-svg';
import { sparkle, star } from '../shapes';
import { DashedRing } from './DashedRing';
import type { SceneProps } from './scene';

export const Achievements = ({ accent, secondary, ids }: SceneProps) => (
  <>
    <Defs>
      <RadialGradient id={ids('glow')} cx="50%" cy="50%" r="50%">
        <Stop offset={0.3} stopColor={accent} stopOpacity={0.42} />
        <Stop offset={1} stopColor={accent} stopOpacity={0} />
      </RadialGradient>
    </Defs>
    <Circle cx={322} cy={80} r={90} fill={`url(#${ids('glow')})`} />
    <DashedRing cx={322} cy={80} r={53} stroke={secondary} />
    <Path d="M300 102l-12 42 15-4 10 11 11-40z" fill="#FF866F" />
    <Path d="M344 102l12 42-15-4-10 11-11-40z" fill={secondary} />
    <Circle cx={322} cy={80} r={35} fill={accent} stroke="#FFF0B8" strokeWidth={5} />
    <Path d={star(322, 80, 19)} fill="#FFFFFF" stroke="#FFFFFF" strokeWidth={4} strokeLinejoin="round" />
    <Path d={sparkle(258, 50, 8) + sparkle(382, 42, 11) + sparkle(386, 116, 7) + sparkle(264, 112, 6)} fill="#FFFFFF" />
  </>
);
