export type InlineSegment = { type: 'text'; value: string } | { type: 'math'; latex: string };

/**
 * Formulas: `$$…$$`, `\[…\]`, `\(…\)` and, on one line, `$…$`. "$1.200 y $3.400" are prices: a text that begins with a
 * digit is no formula if its closing `$` comes before a digit or after white space.
 */
const FORMULA =
  /\$\$([\s\S]+?)\$\$|\\\[([\s\S]+?)\\\]|\\\(([\s\S]+?)\\\)|\$(?!\d[^$\n]*(?:\$\d|[^\S\n]\$))([^$\n]+)\$/g;

export function inlineSegments(text: string): InlineSegment[] {
  const segments: InlineSegment[] = [];
  let end = 0;
  for (const match of text.matchAll(FORMULA)) {
    if (match.index > end) segments.push({ type: 'text', value: text.slice(end, match.index) });
    segments.push({ type: 'math', latex: match[1] ?? match[2] ?? match[3] ?? match[4] ?? '' });
    end = match.index + match[0].length;
  }
  if (end < text.length || segments.length === 0) segments.push({ type: 'text', value: text.slice(end) });
  return segments;
}
