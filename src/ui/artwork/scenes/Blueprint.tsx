import { Circle, Path, Rect } from 'react-native-svg';
import type { SceneProps } from './scene';

const grid =
  [226, 262, 298, 334, 370, 406].map((x) => `M${x} 18V196`).join('') +
  [34, 70, 106, 142, 178].map((y) => `M210 ${y}H430`).join('');

export const Blueprint = ({ accent, secondary }: SceneProps) => (
  <>
    <Path d={grid} stroke="#FFFFFF" strokeWidth={1.5} opacity={0.14} />
    <Rect
      x={254}
      y={34}
      width={72}
      height={50}
      rx={8}
      fill="#FFFFFF"
      fillOpacity={0.18}
      stroke={secondary}
      strokeWidth={3}
    />
    <Rect
      x={342}
      y={76}
      width={46}
      height={66}
      rx={8}
      fill={accent}
      fillOpacity={0.24}
      stroke={accent}
      strokeWidth={3}
    />
    <Path d="M262 102H319.5" stroke={accent} strokeWidth={3} strokeDasharray="5 5.5" />
    <Circle cx={290.75} cy={102} r={5} fill="#FFFFFF" />
  </>
);
