import { replaceEqualDeep } from '@tanstack/react-query';

/** A missing or odd time is older than any other. */
export const timeOf = (text: string | null | undefined) => Date.parse(text ?? '') || 0;

/** What two places know of the same things: of each the newer entry, theirs at equal times. Ours itself when they have no news. */
export function newerOfEach<Entry>(
  ours: Record<string, Entry>,
  theirs: Readonly<Record<string, Entry>>,
  changedAt: (entry: Entry) => string,
): Record<string, Entry> {
  const news = Object.entries(theirs).filter(([name, entry]) => {
    const own = ours[name];
    return own === undefined || (timeOf(changedAt(entry)) >= timeOf(changedAt(own)) && isOther(own, entry));
  });
  return news.length > 0 ? { ...ours, ...Object.fromEntries(news) } : ours;
}

export const isOther = (own: unknown, entry: unknown) => replaceEqualDeep(own, entry) !== own;

/** Both lists, each text once. Ours itself when they have no news. */
export function union(ours: string[], theirs: readonly string[]): string[] {
  const news = theirs.filter((text) => !ours.includes(text));
  return news.length > 0 ? [...ours, ...new Set(news)] : ours;
}
