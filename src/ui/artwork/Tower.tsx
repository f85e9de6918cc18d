import { Defs, LinearGradient, Path, Stop } from 'react-native-svg';

interface TowerProps {
  /** Centre line. */
  x: number;
  top: number;
  ground: number;
  /** Half the width at the ground. */
  reach: number;
  floors: number;
  floorHeight: number;
  /** From the left side to the right one. */
  glass: readonly [string, string, string];
  crown: string;
  floorColor: string;
  spineColor: string;
  gradientId: string;
}

/** The glass tower that every picture of Santiago has. */
export function Tower({
  x,
  top,
  ground,
  reach,
  floors,
  floorHeight,
  glass,
  crown,
  floorColor,
  spineColor,
  gradientId,
}: TowerProps) {
  const reachAt = (y: number) => reach * (0.62 + (0.38 * (y - top)) / (ground - top));
  const floorLines = Array.from({ length: floors }, (_, floor) => {
    const y = top + floorHeight * (floor + 1);
    return `M${x - reachAt(y)} ${y}H${x + reachAt(y)}`;
  });
  const roof = reachAt(top);
  return (
    <>
      <Defs>
        <LinearGradient id={gradientId} x1="0%" y1="0%" x2="100%" y2="0%">
          {glass.map((color, index) => (
            <Stop key={color} offset={index / 2} stopColor={color} />
          ))}
        </LinearGradient>
      </Defs>
      <Path d={`M${x - roof * 0.7} ${top}V${top - 6}L${x + roof * 0.7} ${top - 10}V${top}z`} fill={crown} />
      <Path
        d={`M${x - reach} ${ground}L${x - roof} ${top}H${x + roof}L${x + reach} ${ground}z`}
        fill={`url(#${gradientId})`}
      />
      <Path d={floorLines.join('')} stroke={floorColor} strokeWidth={1.2} opacity={0.58} />
      <Path d={`M${x} ${top}V${ground}`} stroke={spineColor} strokeWidth={2} opacity={0.78} />
    </>
  );
}
