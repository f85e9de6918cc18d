import { memo } from 'react';
import Svg, { Circle, Path } from 'react-native-svg';
import type { SubjectId } from '#/core/subjects';

interface SubjectGlyphProps {
  subjectId: SubjectId;
  size: number;
  color: string;
  strokeWidth?: number;
}

/** A subject's icon without the coloured tile behind it. */
export const SubjectGlyph = memo(function SubjectGlyph({ subjectId, size, color, strokeWidth = 2 }: SubjectGlyphProps) {
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
      aria-hidden
    >
      <Path d={outlines[subjectId]} />
      {subjectId === 'm2' ? <Path d="M2.6 8.4l9.8 11.8M12.4 8.4 2.6 20.2" strokeWidth={strokeWidth + 0.4} /> : null}
      {subjectId === 'ciencias' ? <Circle cx={13.4} cy={17.7} r={1.1} fill={color} stroke="none" /> : null}
    </Svg>
  );
});

const outlines: Record<SubjectId, string> = {
  m1: 'M2 12.8h2.6l3.4 7.6L12.2 4H22M14.4 11.2l5.6 6.8M20 11.2l-5.6 6.8',
  m2: 'M16.4 3.4h2.7a1.9 1.9 0 0 1 1.4 3.2l-4.1 3.6h5.2',
  lectora:
    'M12 6.7C9.8 5 6.7 4.2 2.6 4.2v13.6c4.1 0 7.2.8 9.4 2.5 2.2-1.7 5.3-2.5 9.4-2.5V4.2c-4.1 0-7.2.8-9.4 2.5zM12 6.7v13.6',
  ciencias: 'M8.4 3h7.2M10 3v6.3L4.7 18a2 2 0 0 0 1.7 3h11.2a2 2 0 0 0 1.7-3L14 9.3V3M7.2 14h9.6',
  historia: 'M2.8 9.2 12 3.4l9.2 5.8zM5.2 12.6v5M9.7 12.6v5M14.3 12.6v5M18.8 12.6v5M3 21h18',
};
