import { useDeferredValue, useEffect, useMemo, useState } from 'react';
import type { CareerExplorerItem } from '#/admission/engine/explorer/careerExplorer';
import {
  type CareerExplorerFilters,
  type CareerExplorerSortKey,
  EMPTY_CAREER_EXPLORER_FILTERS,
  searchCareerExplorerIndex,
} from '#/admission/engine/explorer/careerSearch';
import { suggestCareerExplorerMatches } from '#/admission/engine/explorer/careerSuggestions';

const MIN_LETTERS = 3;
const PAUSE_MS = 250;

export interface SearchSettings {
  filters: CareerExplorerFilters;
  sortKey: CareerExplorerSortKey;
}
export const DEFAULT_SETTINGS: SearchSettings = { filters: EMPTY_CAREER_EXPLORER_FILTERS, sortKey: 'name' };

/** What the student looks for. Fields and chips answer at once; the list follows. */
export function useCareerSearch(items: readonly CareerExplorerItem[]) {
  const [text, setText] = useState('');
  const [query, setQuery] = useState('');
  const [settings, setSettings] = useState(DEFAULT_SETTINGS);
  const wanted = text.trim();
  const isQuery = wanted.length >= MIN_LETTERS;

  useEffect(() => {
    if (!isQuery) return setQuery('');
    const timer = setTimeout(() => setQuery(wanted), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [isQuery, wanted]);

  const applied = useDeferredValue(settings);
  const results = useMemo(
    () => searchCareerExplorerIndex(items, query, applied.filters, applied.sortKey),
    [items, query, applied],
  );
  const suggestions = useMemo(
    () => (query && results.length === 0 ? suggestCareerExplorerMatches(items, query, applied.filters) : []),
    [items, query, results, applied],
  );
  return {
    text,
    setText,
    isTooShort: wanted.length > 0 && !isQuery,
    isSearching: isQuery && wanted !== query,
    settings,
    setSettings,
    shown: suggestions.length > 0 ? suggestions : results,
    areSuggestions: suggestions.length > 0,
    clear: () => {
      setText('');
      setSettings(DEFAULT_SETTINGS);
    },
  };
}
