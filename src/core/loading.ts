/** The state of data that a screen waits for; the component `Loaded` shows it. */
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

/** Data that has arrived stays shown when a later request fails. Without data, each new attempt counts as loading. */
export function loadableOf({ data, error, isPending, isFetching }: Query) {
  const isMissing = data === undefined;
  return { loading: isMissing && (isPending || isFetching), error: isMissing && !isFetching ? error : null };
}
