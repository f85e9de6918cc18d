export interface IconPictureProps {
  size: number;
  color: string;
  /** Paths on a grid of 24 by 24, drawn as lines; empty for none. */
  outline: string;
  /** The same, filled. */
  solid: string;
}

/** What a browser can draw by itself: the first thing that a student sees is five icons. */
export const IconPicture = ({ size, color, outline, solid }: IconPictureProps) => (
  <svg aria-hidden width={size} height={size} viewBox="0 0 24 24" style={BESIDE_TEXT}>
    {outline && (
      <path d={outline} fill="none" stroke={color} strokeWidth={1.9} strokeLinecap="round" strokeLinejoin="round" />
    )}
    {solid && <path d={solid} fill={color} fillRule="evenodd" />}
  </svg>
);

/** A long one would squeeze the icon. */
const BESIDE_TEXT = { flexShrink: 0 };
