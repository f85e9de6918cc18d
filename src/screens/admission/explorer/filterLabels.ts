import type { CareerExplorerFilters, CareerExplorerSortKey } from '#/admission/engine/explorer/careerSearch';
import { DEFAULT_SETTINGS } from './useCareerSearch';

/** In the order of their chips. */
export const SORT_LABELS: Readonly<Record<CareerExplorerSortKey, string>> = {
  name: 'Nombre',
  university: 'Universidad',
  region: 'Región',
  projected_score: 'Puntaje proyectado',
  reference_difference: 'Diferencia de referencia',
  updated_at: 'Fecha de actualización',
};

export const FLAG_FILTERS = [
  { key: 'requiresMathM2', label: 'Requiere M2' },
  { key: 'requiresScience', label: 'Requiere Ciencias' },
  { key: 'requiresHistory', label: 'Requiere Historia' },
  { key: 'allowsBestElective', label: 'Permite mejor electiva' },
  { key: 'onlyTargets', label: 'Solo carreras objetivo' },
  { key: 'onlyCustomWeighting', label: 'Solo con ponderación personalizada' },
] as const satisfies readonly { key: keyof CareerExplorerFilters; label: string }[];

export const ORIGIN_FILTERS = [
  { key: 'includeCatalog', label: 'Carreras del catálogo' },
  { key: 'includeCustom', label: 'Carreras personalizadas' },
] as const satisfies readonly { key: keyof CareerExplorerFilters; label: string }[];

export const activeFilterCount = (filters: CareerExplorerFilters) =>
  (Object.keys(filters) as (keyof CareerExplorerFilters)[]).filter(
    (key) => filters[key] !== DEFAULT_SETTINGS.filters[key],
  ).length;
