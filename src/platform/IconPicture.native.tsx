import Svg, { Path } from 'react-native-svg';
import type { IconPictureProps } from './IconPicture';

export const IconPicture = ({ size, color, outline, solid }: IconPictureProps) => (
  <Svg aria-hidden width={size} height={size} viewBox="0 0 24 24">
    {outline ? (
      <Path d={outline} fill="none" stroke={color} strokeWidth={1.9} strokeLinecap="round" strokeLinejoin="round" />
    ) : null}
    {solid ? <Path d={solid} fill={color} fillRule="evenodd" /> : null}
  </Svg>
);
