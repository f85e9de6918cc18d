export interface IconPictureProps {
  size: number;
  color: string;
  /** SVG path on a grid of 24 × 24, drawn as lines; may be empty. */
  outline: string;
  /** SVG path on the same grid, drawn filled; may be empty. */
  solid: string;
}

/** Needs no SVG library, unlike on phones: the first screen has icons, and must not wait for a library. */
export const IconPicture = ({ size, color, outline, solid }: IconPictureProps) => (
  <svg aria-hidden width={size} height={size} viewBox="0 0 24 24" style={BESIDE_TEXT}>
    {outline && (
      <path d={outline} fill="none" stroke={color} strokeWidth={1.9} strokeLinecap="round" strokeLinejoin="round" />
    )}
    {solid && <path d={solid} fill={color} fillRule="evenodd" />}
  </svg>
);

/** Otherwise a long text squeezes the icon. */
const BESIDE_TEXT = { flexShrink: 0 };
