/** Sorts by an id or an ISO time, lowest first, character by character: the same order in every language. */
export const byText =
  <T>(textOf: (item: T) => string) =>
  (a: T, b: T) => {
    const first = textOf(a);
    const second = textOf(b);
    return first < second ? -1 : first > second ? 1 : 0;
  };

/** The item with the highest id or ISO time; of equal ones the last. */
export function latestBy<T>(items: readonly T[], textOf: (item: T) => string): T | undefined {
  let latest: T | undefined;
  for (const item of items) if (latest === undefined || textOf(item) >= textOf(latest)) latest = item;
  return latest;
}

let names: Intl.Collator | undefined;
/** Spanish alphabetical order. Slow on phones: keep the result of long lists. */
export function compareNames(one: string, other: string): number {
  names ??= new Intl.Collator('es-CL');
  return names.compare(one, other);
}
