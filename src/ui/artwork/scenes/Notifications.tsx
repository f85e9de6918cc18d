import { Circle, Path } from 'react-native-svg';
import { DashedRing } from './DashedRing';
import type { SceneProps } from './scene';

export const Notifications = ({ accent, secondary }: SceneProps) => (
  <>
    <DashedRing cx={322} cy={127} r={55} stroke={secondary} />
    <Circle
      cx={322}
      cy={127}
      r={45}
      fill={secondary}
      fillOpacity={0.12}
      stroke={secondary}
      strokeOpacity={0.6}
      strokeWidth={2.5}
    />
    <Path d="M313.5 150a8.5 8.5 0 0 0 17 0z" fill={secondary} />
    <Path
      d="M322 95c-14 0-22 10-22 23 0 13-3 19-8.5 25-2.5 2.5-1 6 2.5 6h56c3.5 0 5-3.5 2.5-6-5.5-6-8.5-12-8.5-25 0-13-8-23-22-23z"
      fill="#FFFFFF"
    />
    <Circle cx={342} cy={103} r={10} fill={accent} stroke="#FFFFFF" strokeWidth={3.5} />
  </>
);
