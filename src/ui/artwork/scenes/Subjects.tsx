import { Circle, G, Path, Rect } from 'react-native-svg';
import type { SceneProps } from './scene';

export const Subjects = ({ accent, secondary }: SceneProps) => {
  const cards = [
    { x: 258, y: 39, tilt: -8, color: accent },
    { x: 326, y: 34, tilt: 5, color: secondary },
    { x: 264, y: 93, tilt: 7, color: '#FFB647' },
    { x: 331, y: 88, tilt: -6, color: '#FF7A77' },
  ];
  return cards.map(({ x, y, tilt, color }) => (
    <G key={x} transform={`rotate(${tilt} ${x + 32} ${y + 26})`}>
      <Rect x={x} y={y + 4} width={64} height={52} rx={13} fill="#021A46" opacity={0.3} />
      <Rect x={x} y={y} width={64} height={52} rx={13} fill={color} />
      <Circle cx={x + 16} cy={y + 17} r={6} fill="#FFFFFF" />
      <Path d={`M${x + 14} ${y + 36}h34`} stroke="#FFFFFF" strokeWidth={5} strokeLinecap="round" />
    </G>
  ));
};
