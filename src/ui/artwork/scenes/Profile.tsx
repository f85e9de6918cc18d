import { Circle, Path } from 'react-native-svg';
import { DashedRing } from './DashedRing';
import type { SceneProps } from './scene';

export const Profile = ({ accent, secondary }: SceneProps) => (
  <>
    <Circle cx={322} cy={94} r={42} fill="#FFFFFF" opacity={0.15} />
    <DashedRing cx={322} cy={94} r={51} stroke={secondary} />
    <Path d="M291 122.3c2.6-15.6 15-23.3 31-23.3s28.4 7.7 31 23.3a42 42 0 0 1-62 0z" fill={secondary} />
    <Circle cx={322} cy={78} r={16} fill={accent} />
    <Circle cx={359} cy={59} r={6.5} fill="#FFFFFF" />
    <Circle cx={285} cy={130} r={6.5} fill={accent} />
    <Path
      d="M279 51a61 61 0 0 1 64-14"
      fill="none"
      stroke="#FFFFFF"
      strokeWidth={4}
      strokeLinecap="round"
      opacity={0.28}
    />
  </>
);
