import { Circle, Defs, G, LinearGradient, Path, Stop } from 'react-native-svg';
import type { SceneProps } from './scene';

const line = 'M216 188C242 188 254 182 276 180S308 126 330 106S360 66 386 50';
const points = [
  [216, 188],
  [276, 180],
  [330, 106],
  [386, 50],
] as const;

export const Progress = ({ accent, secondary, ids }: SceneProps) => (
  <>
    <Defs>
      <LinearGradient id={ids('area')} x1={0} y1={0} x2={0} y2={1}>
        <Stop offset={0} stopColor={secondary} stopOpacity={0.3} />
        <Stop offset={1} stopColor={secondary} stopOpacity={0} />
      </LinearGradient>
    </Defs>
    <Path
      d="M250 46H430M250 90H430M250 134H430M250 178H430"
      stroke="#FFFFFF"
      strokeWidth={1.5}
      strokeDasharray="3 7"
      opacity={0.2}
    />
    <Path d={`${line}V220H216z`} fill={`url(#${ids('area')})`} />
    <Path d={line} fill="none" stroke={accent} strokeWidth={5} strokeLinecap="round" />
    {points.map(([x, y]) => (
      <G key={x}>
        <Circle cx={x} cy={y} r={13} fill="#FFFFFF" opacity={0.2} />
        <Circle cx={x} cy={y} r={7} fill={accent} />
      </G>
    ))}
  </>
);
