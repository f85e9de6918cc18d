/** What a screen waits for: whoever reads it tells how far it is, `Loaded` shows that. */
export interface Loadable {
  loading: boolean;
  error?: Error | null;
  reload?: () => unknown;
}

export const isLoaded = (...sources: readonly Loadable[]) => sources.every(({ loading, error }) => !loading && !error);

interface Query {
  data: unknown;
  error: Error | null;
  isPending: boolean;
  isFetching: boolean;
}

/** An answer stays good when a later one fails; without one, each new attempt is a wait. */
export function loadableOf({ data, error, isPending, isFetching }: Query) {
  const isMissing = data === undefined;
  return { loading: isMissing && (isPending || isFetching), error: isMissing && !isFetching ? error : null };
}
