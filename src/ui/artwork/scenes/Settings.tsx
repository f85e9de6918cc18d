import { Circle, G, Rect } from 'react-native-svg';
import type { SceneProps } from './scene';

const sliders = [
  { y: 52, value: 0.5 },
  { y: 90, value: 0.8 },
  { y: 128, value: 0.25 },
];
const LEFT = 258;
const LENGTH = 128;

export const Settings = ({ accent, secondary }: SceneProps) =>
  sliders.map(({ y, value }) => (
    <G key={y}>
      <Rect x={LEFT} y={y - 7} width={LENGTH} height={14} rx={7} fill="#FFFFFF" opacity={0.18} />
      <Rect x={LEFT} y={y - 7} width={LENGTH * value} height={14} rx={7} fill={accent} />
      <Circle cx={LEFT + LENGTH * value} cy={y} r={13} fill="#FFFFFF" stroke={secondary} strokeWidth={5} />
    </G>
  ));
