import { Circle, G, Path, Rect } from 'react-native-svg';
import type { SceneProps } from './scene';

export const Scores = ({ accent, secondary }: SceneProps) => {
  const bars = [
    { y: 62, length: 57, color: accent },
    { y: 88.5, length: 79, color: secondary },
    { y: 115, length: 43, color: '#FFFFFF' },
  ];
  return (
    <>
      <Rect
        x={264}
        y={37}
        width={126}
        height={103}
        rx={16}
        fill="#FFFFFF"
        fillOpacity={0.14}
        stroke="#FFFFFF"
        strokeOpacity={0.32}
        strokeWidth={1.5}
      />
      {bars.map(({ y, length, color }) => (
        <G key={y}>
          <Circle cx={279} cy={y} r={5.5} fill={color} />
          <Rect x={291} y={y - 4.5} width={86} height={9} rx={4.5} fill="#FFFFFF" opacity={0.2} />
          <Rect x={291} y={y - 4.5} width={length} height={9} rx={4.5} fill={color} />
        </G>
      ))}
      <Path
        d="M236 206C282 206 296 184 336 186S398 174 434 144"
        fill="none"
        stroke={accent}
        strokeWidth={4}
        strokeLinecap="round"
        opacity={0.45}
      />
    </>
  );
};
