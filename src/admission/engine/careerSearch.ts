import { byText, compareNames } from '#/core/order';
import { normalizeAdmissionName } from '../data/admissionValidators';
import type { CareerExplorerItem } from './careerExplorer';

type Items = readonly CareerExplorerItem[];

export interface CareerExplorerFilters {
  university: string | null;
  regionCode: string | null;
  city: string | null;
  areaId: string | null;
  requiresMathM2: boolean;
  requiresScience: boolean;
  requiresHistory: boolean;
  allowsBestElective: boolean;
  onlyTargets: boolean;
  onlyCustomWeighting: boolean;
  includeCatalog: boolean;
  includeCustom: boolean;
}

export const EMPTY_CAREER_EXPLORER_FILTERS: Readonly<CareerExplorerFilters> = {
  university: null,
  regionCode: null,
  city: null,
  areaId: null,
  requiresMathM2: false,
  requiresScience: false,
  requiresHistory: false,
  allowsBestElective: false,
  onlyTargets: false,
  onlyCustomWeighting: false,
  includeCatalog: true,
  includeCustom: true,
};

export type CareerExplorerSortKey =
  | 'name'
  | 'university'
  | 'region'
  | 'projected_score'
  | 'reference_difference'
  | 'updated_at';

/** The careers that hold every word of the query, wherever it stands in them, and pass the filters. */
export function searchCareerExplorerIndex(
  items: Items,
  query: string,
  filters: CareerExplorerFilters,
  sortKey: CareerExplorerSortKey,
): CareerExplorerItem[] {
  const words = wordsOf(query);
  return inOrder(items, sortKey).filter(
    (item) => words.every((word) => item.searchText.includes(word)) && passes(item, filters),
  );
}

export const wordsOf = (text: string) =>
  normalizeAdmissionName(text)
    .split(/[^a-z0-9]+/)
    .filter(Boolean);

export function passes(item: CareerExplorerItem, filters: CareerExplorerFilters) {
  const is = (value: string | null, wanted: string | null) => !wanted || value === wanted;
  return (
    is(item.universityName, filters.university) &&
    is(item.regionCode, filters.regionCode) &&
    is(item.city, filters.city) &&
    is(item.areaId, filters.areaId) &&
    (!filters.requiresMathM2 || item.requiresMathM2) &&
    (!filters.requiresScience || item.requiredTests.includes('science')) &&
    (!filters.requiresHistory || item.requiredTests.includes('history')) &&
    (!filters.allowsBestElective || item.allowsBestElective) &&
    (!filters.onlyTargets || item.isTarget) &&
    (!filters.onlyCustomWeighting || item.weightingStatus === 'custom') &&
    (filters.includeCatalog || item.source !== 'catalog') &&
    (filters.includeCustom || item.source !== 'custom')
  );
}

/** Each order is worked out once for an index: what a search leaves of it is in order too. */
const orders = new WeakMap<Items, Map<CareerExplorerSortKey, Items>>();
export function inOrder(items: Items, sortKey: CareerExplorerSortKey): Items {
  const known = orders.get(items) ?? new Map<CareerExplorerSortKey, Items>();
  orders.set(items, known);
  let sorted = known.get(sortKey);
  if (!sorted) {
    const rankOf = nameRanks(items);
    const first = comparisons(rankOf)[sortKey];
    sorted = [...items].sort((a, b) => first(a, b) || rankOf(a.name) - rankOf(b.name) || byId(a, b));
    known.set(sortKey, sorted);
  }
  return sorted;
}

const byId = byText<CareerExplorerItem>(({ id }) => id);

type Comparison = (a: CareerExplorerItem, b: CareerExplorerItem) => number;

const highestFirst =
  (numberOf: (item: CareerExplorerItem) => number | null): Comparison =>
  (a, b) => {
    const [one, other] = [numberOf(a), numberOf(b)];
    if (one === null || other === null) return Number(one === null) - Number(other === null);
    return other - one;
  };

const comparisons = (rankOf: (name: string | null) => number): Record<CareerExplorerSortKey, Comparison> => ({
  name: () => 0,
  university: (a, b) => rankOf(a.universityName) - rankOf(b.universityName),
  region: (a, b) => rankOf(a.regionName) - rankOf(b.regionName),
  projected_score: highestFirst(({ projectedScore }) => projectedScore),
  reference_difference: highestFirst(({ referenceDifference }) => referenceDifference),
  updated_at: (a, b) => byText<CareerExplorerItem>(({ updatedAt }) => updatedAt)(b, a),
});

/** Names by their place in the alphabet. Comparing them anew in each sort is slow on phones. */
let ranks = new Map<string, number>();
function nameRanks(items: Items) {
  const names = new Set(
    items.flatMap(({ name, universityName, regionName }) => [name, universityName, regionName ?? '']),
  );
  if ([...names].some((name) => !ranks.has(name))) {
    const sorted = [...new Set([...ranks.keys(), ...names])].sort(compareNames);
    ranks = new Map(sorted.map((name, rank) => [name, rank]));
  }
  return (name: string | null) => ranks.get(name ?? '') ?? 0;
}
