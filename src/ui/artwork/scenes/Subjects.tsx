import { Circle, G, Path, Rect } from 'react-native-svg';
import type { SceneProps } from './scene';

export const Subjects = ({ accent, secondary }: SceneProps) => {
  const cards = [
    { x: 303, y: 29, tilt: -8, color: accent },
    { x: 350, y: 25, tilt: 5, color: secondary },
    { x: 307, y: 68, tilt: 7, color: '#FFB647' },
    { x: 353, y: 65, tilt: -6, color: '#FF7A77' },
  ];
  return cards.map(({ x, y, tilt, color }) => (
    <G key={x} transform={`rotate(${tilt} ${x + 22} ${y + 18})`}>
      <Rect x={x} y={y + 3} width={45} height={37} rx={10} fill="#021A46" opacity={0.3} />
      <Rect x={x} y={y} width={45} height={37} rx={10} fill={color} />
      <Circle cx={x + 12} cy={y + 12} r={4.5} fill="#FFFFFF" />
      <Path d={`M${x + 11} ${y + 26}h23`} stroke="#FFFFFF" strokeWidth={4} strokeLinecap="round" />
    </G>
  ));
};
