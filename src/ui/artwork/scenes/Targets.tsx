import { Circle, G, Path } from 'react-native-svg';
import { star } from '../shapes';
import { DashedRing } from './DashedRing';
import type { SceneProps } from './scene';

export const Targets = ({ accent, secondary }: SceneProps) => (
  <>
    <Circle cx={342} cy={84} r={43} fill="#FFFFFF" opacity={0.12} />
    <DashedRing cx={342} cy={84} r={52} stroke={secondary} />
    {/* Faint: on narrow phones the subtitle runs over it. */}
    <G opacity={0.3}>
      <Path
        d="M196 200C214 200 222 190 238 188S272 190 290 184S336 172 342 126"
        fill="none"
        stroke={secondary}
        strokeWidth={4}
        strokeDasharray="1 9"
        strokeLinecap="round"
      />
      <Circle cx={236} cy={188} r={6} fill={secondary} />
      <Circle cx={274} cy={187} r={6} fill={secondary} />
      <Circle cx={316} cy={176} r={9} fill={accent} />
    </G>
    <Path
      d="M342 126c-18-20-28-32-28-48a28 28 0 0 1 56 0c0 16-10 28-28 48z"
      fill={accent}
      stroke="#FFF3C4"
      strokeWidth={5}
      strokeLinejoin="round"
    />
    <Circle cx={342} cy={78} r={15} fill="#FFFFFF" />
    <Path d={star(342, 79, 9)} fill={secondary} />
    <Path
      d="M280 76a63 63 0 0 1 24-43"
      fill="none"
      stroke="#FFFFFF"
      strokeWidth={4}
      strokeLinecap="round"
      opacity={0.28}
    />
    <Circle cx={315} cy={34} r={4} fill="#FFFFFF" />
  </>
);
