import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Defs, G, LinearGradient, Path, Rect, Stop } from 'react-native-svg';
import { star, tick } from './shapes';
import { useSvgIds } from './useSvgIds';

interface OnboardingIllustrationProps {
  step: number;
  height?: number;
  style?: StyleProp<ViewStyle>;
}

export const OnboardingIllustration = memo(function OnboardingIllustration({
  step,
  height = 300,
  style,
}: OnboardingIllustrationProps) {
  const ids = useSvgIds();
  const fills = {
    blue: `url(#${ids('onboardingBlue')})`,
    teal: `url(#${ids('onboardingTeal')})`,
    purple: `url(#${ids('onboardingPurple')})`,
  };
  const { label, backdrop } = steps[step] ?? progress;
  const Scene = steps[step]?.Scene;
  return (
    <View accessible role="img" aria-label={label} style={[styles.frame, { height }, style]}>
      <Svg width="100%" height="100%" viewBox="0 0 380 280" preserveAspectRatio="xMidYMid meet">
        <Defs>
          {gradients.map(([name, from, to]) => (
            <LinearGradient key={name} id={ids(name)} x1="0%" y1="0%" x2="100%" y2="100%">
              <Stop offset={0} stopColor={from} />
              <Stop offset={1} stopColor={to} />
            </LinearGradient>
          ))}
        </Defs>
        <Circle cx={190} cy={132} r={112} fill={backdrop} />
        <Circle cx={64} cy={46} r={6} fill="#FFFFFF" opacity={0.7} />
        <Circle cx={344} cy={36} r={7} fill="#FFFFFF" opacity={0.7} />
        <Path
          d="M104 250Q190 268 276 250"
          fill="none"
          stroke="#03245C"
          strokeWidth={9}
          strokeLinecap="round"
          opacity={0.16}
        />
        {Scene ? <Scene {...fills} /> : null}
      </Svg>
    </View>
  );
});

interface Fills {
  blue: string;
  teal: string;
  purple: string;
}

const AdaptivePractice = ({ blue }: Fills) => (
  <>
    <Card x={82} y={58} width={216} height={176} border="#CFE0FA" />
    <Rect x={104} y={80} width={52} height={52} rx={15} fill={blue} />
    <Path d={tick(130, 107, 12)} {...line} stroke="#FFFFFF" strokeWidth={6} />
    <Path d="M176 95H248M176 117H224" {...line} stroke="#DCE7F8" strokeWidth={10} />
    <Path d="M104 154H276" stroke="#E5EAF3" strokeWidth={2} />
    <Path d="M122 194H258" stroke="#1265F5" strokeWidth={6} opacity={0.16} />
    <Circle cx={122} cy={194} r={13} fill="#1265F5" />
    <Circle cx={190} cy={194} r={13} fill="#12C6BD" />
    <Circle cx={258} cy={194} r={13} fill="#8D4EF5" />
    <Circle cx={296} cy={66} r={26} fill="#FFFFFF" stroke={blue} strokeWidth={8} />
    <Path d={tick(296, 67, 9)} {...line} stroke="#12C6BD" strokeWidth={6} />
  </>
);

const MockExam = ({ teal }: Fills) => (
  <>
    <Card x={108} y={44} width={160} height={194} border="#C7ECE8" />
    <Rect x={158} y={33} width={60} height={22} rx={9} fill={teal} />
    {[88, 122, 156].map((y, row) => (
      <G key={y}>
        <Circle cx={136} cy={y} r={11} fill={row === 1 ? '#12C6BD' : '#D5F5F2'} />
        <Path d={`M160 ${y}H${row === 2 ? 214 : 244}`} {...line} stroke="#E5EAF3" strokeWidth={9} />
      </G>
    ))}
    <Path d={tick(136, 122.5, 5)} {...line} stroke="#FFFFFF" strokeWidth={3.5} />
    <Path d="M132 204H244" {...line} stroke="#E5F8F6" strokeWidth={12} />
    <Path d="M132 204H199" {...line} stroke="#12C6BD" strokeWidth={12} />
    <Path d="M272 44V32M261 30H283" {...line} stroke="#FFFFFF" strokeWidth={13} />
    <Path d="M272 44V32M261 30H283" {...line} stroke="#03245C" strokeWidth={7} />
    <Circle cx={272} cy={80} r={34} fill="#FFFFFF" stroke={teal} strokeWidth={9} />
    <Path d="M272 62V80L286 88" {...line} stroke="#03245C" strokeWidth={5} />
  </>
);

const ScoreProgress = ({ purple }: Fills) => (
  <>
    <Card x={70} y={62} width={240} height={170} border="#E0D2FA" />
    <Rect x={90} y={80} width={62} height={30} rx={15} fill="#F3ECFF" />
    <Path d="M104 100 114 92 122 97 138 87" {...line} stroke="#8D4EF5" strokeWidth={4} />
    <Rect x={106} y={168} width={34} height={42} rx={8} fill="#D7C3FA" />
    <Rect x={164} y={144} width={34} height={66} rx={8} fill="#A56BFF" />
    <Rect x={222} y={116} width={34} height={94} rx={8} fill={purple} />
    <Path d="M92 211H288" {...line} stroke="#E0D2FA" strokeWidth={3} />
    <Path d="M100 152 150 126 196 134 262 92" {...line} stroke="#1265F5" strokeWidth={5} />
    {[
      [100, 152],
      [150, 126],
      [196, 134],
      [262, 92],
    ].map(([x, y]) => (
      <Circle key={x} cx={x} cy={y} r={6} fill="#FFFFFF" stroke="#1265F5" strokeWidth={4} />
    ))}
    <Circle cx={302} cy={70} r={30} fill={purple} stroke="#FFFFFF" strokeWidth={5} />
    <Path d={star(302, 70, 15)} fill="#FFFFFF" stroke="#FFFFFF" strokeWidth={3} strokeLinejoin="round" />
  </>
);

const Card = ({ border, ...box }: { x: number; y: number; width: number; height: number; border: string }) => (
  <>
    <Rect {...box} y={box.y + 7} rx={22} fill="#03245C" opacity={0.07} />
    <Rect {...box} rx={22} fill="#FFFFFF" stroke={border} strokeWidth={2} />
  </>
);

const line = { fill: 'none', strokeLinecap: 'round', strokeLinejoin: 'round' } as const;

const gradients = [
  ['onboardingBlue', '#1265F5', '#2378FF'],
  ['onboardingTeal', '#20D7CD', '#0AACAA'],
  ['onboardingPurple', '#A56BFF', '#7131E8'],
] as const;

const progress = {
  label: 'Ilustración de progreso y mejora de puntaje',
  backdrop: '#F3ECFF',
  Scene: ScoreProgress,
};

const steps = [
  {
    label: 'Ilustración de práctica adaptada al nivel del estudiante',
    backdrop: '#EAF2FF',
    Scene: AdaptivePractice,
  },
  {
    label: 'Ilustración de un simulacro PAES con tiempo controlado',
    backdrop: '#E5FAF8',
    Scene: MockExam,
  },
  progress,
];

const styles = StyleSheet.create({
  frame: { width: '100%', alignItems: 'center', justifyContent: 'center', overflow: 'hidden', pointerEvents: 'none' },
});
