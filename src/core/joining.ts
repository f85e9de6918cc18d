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

/** The same where two copies of one thing are joined; `join` gives ours itself when theirs has no news. */
export function joinedEach<Entry>(
  ours: Record<string, Entry>,
  theirs: Readonly<Record<string, Entry>>,
  join: (ours: Entry, theirs: Entry) => Entry,
): Record<string, Entry> {
  const joined = Object.entries(theirs).map(([name, entry]) => {
    const own = ours[name];
    return [name, own === undefined ? entry : join(own, entry)] as const;
  });
  const news = joined.filter(([name, entry]) => entry !== ours[name]);
  return news.length > 0 ? { ...ours, ...Object.fromEntries(news) } : ours;
}

export const isOther = (own: unknown, entry: unknown) => replaceEqualDeep(own, entry) !== own;

/** Both lists, each entry once. Ours itself when they have no news. */
export function union<Entry extends string | number>(ours: Entry[], theirs: readonly Entry[]): Entry[] {
  const news = theirs.filter((entry) => !ours.includes(entry));
  return news.length > 0 ? [...ours, ...new Set(news)] : ours;
}
