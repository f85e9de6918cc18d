import { Circle, G, Path, Rect } from 'react-native-svg';
import { tick } from '../shapes';
import type { SceneProps } from './scene';

export const Review = ({ accent, secondary }: SceneProps) => (
  <>
    <Rect
      x={271}
      y={37}
      width={98}
      height={102}
      rx={13}
      fill="#FFFFFF"
      fillOpacity={0.09}
      stroke={secondary}
      strokeOpacity={0.8}
      strokeWidth={2}
      transform="rotate(-8 320 88)"
    />
    <Rect
      x={289}
      y={38}
      width={104}
      height={102}
      rx={13}
      fill="#FFFFFF"
      fillOpacity={0.17}
      stroke="#FFFFFF"
      strokeOpacity={0.65}
      strokeWidth={2}
    />
    <Circle cx={308} cy={61} r={8.5} fill={accent} />
    <Circle cx={308} cy={89} r={8.5} fill="#FF9A96" />
    <Circle cx={308} cy={117} r={8.5} fill={accent} />
    <G fill="none" stroke="#FFFFFF" strokeLinecap="round" strokeLinejoin="round">
      <Path d={`${tick(308, 61, 4)}${tick(308, 117, 4)}M305 86l6 6M311 86l-6 6`} strokeWidth={2.4} />
      <Path d="M327 61H377M327 89H377M327 117H357" strokeWidth={5.5} opacity={0.85} />
    </G>
  </>
);
