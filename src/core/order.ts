/** Sorts by an id or an ISO time, least first, character by character: the same order in every language. */
export const byText =
  <T>(textOf: (item: T) => string) =>
  (a: T, b: T) => {
    const first = textOf(a);
    const second = textOf(b);
    return first < second ? -1 : first > second ? 1 : 0;
  };
