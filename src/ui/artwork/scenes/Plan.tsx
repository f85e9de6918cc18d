import { Circle, Path } from 'react-native-svg';
import { tick } from '../shapes';
import type { SceneProps } from './scene';

export const Plan = ({ accent, secondary }: SceneProps) => (
  <>
    <Circle cx={388} cy={186} r={62} fill={accent} opacity={0.12} />
    <Path
      d="M194 198C212 198 222 186 238 185S276 192 296 180S316 130 330 110S364 84 376 54"
      fill="none"
      stroke={secondary}
      strokeWidth={4}
      strokeDasharray="1 9"
      strokeLinecap="round"
    />
    <Circle cx={238} cy={185} r={12} fill={accent} stroke="#FFFFFF" strokeWidth={3} />
    <Circle cx={296} cy={180} r={12} fill={accent} stroke="#FFFFFF" strokeWidth={3} />
    <Path
      d={tick(238, 185, 5.5) + tick(296, 180, 5.5)}
      fill="none"
      stroke="#FFFFFF"
      strokeWidth={3.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
    <Circle cx={330} cy={110} r={12} fill="#FFFFFF" fillOpacity={0.22} stroke="#FFFFFF" strokeWidth={3} />
    <Circle cx={376} cy={54} r={12} fill="#FFFFFF" fillOpacity={0.22} stroke="#FFFFFF" strokeWidth={3} />
  </>
);
