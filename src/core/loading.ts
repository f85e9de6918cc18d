import { useHasLoaded } from './useHasLoaded';

/** How far something is that a screen needs: who reads it tells, `Loaded` shows it. */
export interface Loading {
  isReady: boolean;
  /** What could not be loaded; while there is neither, it is on its way. */
  failure?: string;
  retry?: () => void;
}

interface Query {
  data: unknown;
  isFetching: boolean;
  refetch: () => unknown;
}

/** For what a query answers, shown with what these stores hold. An answer stays good when a later one fails. */
export function useLoading(failure: string, query: Query, stores: Parameters<typeof useHasLoaded>[0]): Loading {
  const hasLoaded = useHasLoaded(stores);
  const isMissing = query.data === undefined;
  return {
    isReady: hasLoaded && !isMissing,
    failure: hasLoaded && isMissing && !query.isFetching ? failure : undefined,
    retry: query.refetch,
  };
}
