import { Circle, Path } from 'react-native-svg';
import type { SceneProps } from './scene';

const columns = [280, 308, 336, 364];

export const Admission = ({ accent, secondary }: SceneProps) => (
  <>
    <Circle cx={322} cy={90} r={62} fill={accent} opacity={0.14} />
    <Path d="M322 38 380 67H264z" fill={secondary} stroke={secondary} strokeWidth={5} strokeLinejoin="round" />
    <Circle cx={322} cy={56} r={5.5} fill={accent} />
    <Path d={columns.map((x) => `M${x} 87v32`).join('')} stroke="#FFFFFF" strokeWidth={10} />
    <Path
      d={columns.map((x) => `M${x - 7} 87h14M${x - 7} 122h14`).join('')}
      stroke={accent}
      strokeWidth={4}
      strokeLinecap="round"
    />
    <Path d="M266 78h112M258 132h128" stroke="#FFFFFF" strokeWidth={8} strokeLinecap="round" />
  </>
);
