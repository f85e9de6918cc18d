import { Circle, Path } from 'react-native-svg';
import { DashedRing } from './DashedRing';
import type { SceneProps } from './scene';

export const Results = ({ accent, secondary }: SceneProps) => (
  <>
    <DashedRing cx={322} cy={89} r={55} stroke={secondary} />
    <Circle cx={322} cy={89} r={44} fill="none" stroke={secondary} strokeWidth={3} opacity={0.7} />
    <Circle cx={322} cy={89} r={32} fill={accent} fillOpacity={0.26} stroke={accent} strokeWidth={4} />
    <Path
      d="M303 90l14 14 28-33"
      fill="none"
      stroke="#FFFFFF"
      strokeWidth={9}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <Circle cx={262} cy={136} r={4} fill={secondary} />
    <Circle cx={384} cy={132} r={5} fill={secondary} />
    <Circle cx={264} cy={38} r={5} fill={accent} />
    <Circle cx={380} cy={36} r={4} fill={accent} />
  </>
);
