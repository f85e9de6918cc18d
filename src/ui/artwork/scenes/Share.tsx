import { Circle, G, Path } from 'react-native-svg';
import type { SceneProps } from './scene';

export const Share = ({ accent, secondary }: SceneProps) => (
  <>
    <Path d="M364 52 284 90l80 38" fill="none" stroke={secondary} strokeWidth={10} strokeLinejoin="round" />
    <G stroke="#FFFFFF" strokeWidth={5}>
      <Circle cx={284} cy={90} r={21} fill={accent} />
      <Circle cx={364} cy={52} r={14} fill="#FFFFFF" />
      <Circle cx={364} cy={128} r={14} fill="#FFFFFF" />
    </G>
    <Circle cx={322} cy={90} r={68} fill={accent} opacity={0.08} />
  </>
);
