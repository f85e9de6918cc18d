/** Milliseconds of an ISO time. A missing or invalid one gives 0: older than any other. */
export const timeOf = (text: string | null | undefined) => Date.parse(text ?? '') || 0;

/** Keeps the newer copy of each entry; at equal times, theirs. Returns `ours` itself if nothing changed. */
export function newerOfEach<Entry>(
  ours: Record<string, Entry>,
  theirs: Readonly<Record<string, Entry>>,
  changedAt: (entry: Entry) => string,
): Record<string, Entry> {
  const news = Object.entries(theirs).filter(([name, entry]) => {
    const own = ours[name];
    return own === undefined || (timeOf(changedAt(entry)) >= timeOf(changedAt(own)) && !isSameContent(own, entry));
  });
  return news.length > 0 ? { ...ours, ...Object.fromEntries(news) } : ours;
}

/** Merges the two copies of each entry by `merge`. Both functions return `ours` itself if nothing changed. */
export function mergedEach<Entry>(
  ours: Record<string, Entry>,
  theirs: Readonly<Record<string, Entry>>,
  merge: (ours: Entry, theirs: Entry) => Entry,
): Record<string, Entry> {
  const merged = Object.entries(theirs).map(([name, entry]) => {
    const own = ours[name];
    return [name, own === undefined ? entry : merge(own, entry)] as const;
  });
  const news = merged.filter(([name, entry]) => entry !== ours[name]);
  return news.length > 0 ? { ...ours, ...Object.fromEntries(news) } : ours;
}

/** Ignores the order of fields, and treats `undefined` like a missing field: the cloud and JSON keep neither. */
export function isSameContent(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b || Array.isArray(a) !== Array.isArray(b)) return false;
  const [one, other] = [a, b] as Record<string, unknown>[];
  return Object.keys({ ...one, ...other }).every((name) => isSameContent(one?.[name], other?.[name]));
}

/** The entries of both lists, each once. Returns `ours` itself if nothing is added. */
export function union<Entry extends string | number>(ours: Entry[], theirs: readonly Entry[]): Entry[] {
  const news = theirs.filter((entry) => !ours.includes(entry));
  return news.length > 0 ? [...ours, ...new Set(news)] : ours;
}
