import { Circle, Path } from 'react-native-svg';
import { DashedRing } from './DashedRing';
import type { SceneProps } from './scene';

export const Strategy = ({ accent, secondary }: SceneProps) => (
  <>
    <DashedRing cx={330} cy={87} r={53} stroke={secondary} />
    <Circle cx={330} cy={87} r={39} fill="none" stroke={accent} strokeWidth={5} />
    <Circle cx={330} cy={87} r={26} fill={accent} opacity={0.3} />
    <Circle cx={330} cy={87} r={10} fill={accent} />
    <Path d="M276 141l34-34" stroke="#FFFFFF" strokeWidth={9} strokeLinecap="round" />
    <Path d="M323 94l-7 27-20-20z" fill="#FFFFFF" stroke="#FFFFFF" strokeWidth={5} strokeLinejoin="round" />
  </>
);
