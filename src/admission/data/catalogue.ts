import type { Campus, CareerOffering, University } from './catalogueSchemas';
import type { AdmissionRegionRow } from './expandCatalogue';
import { type CatalogueFilter, careerRepository, universityRepository } from './repositories';

/** The built-in careers and where they are taught. */
export interface Catalogue {
  catalogCareers: readonly CareerOffering[];
  universities: readonly University[];
  campuses: readonly Campus[];
  /** From north to south. */
  regions: readonly AdmissionRegionRow[];
  areas: readonly StudyArea[];
}
export interface StudyArea {
  id: string;
  name: string;
}
export const NO_CATALOGUE: Catalogue = { catalogCareers: [], universities: [], campuses: [], regions: [], areas: [] };

/** Reads the built-in careers. Their file is loaded at the first use. */
export const admissionCatalogRepository = {
  listUniversities: universityRepository.list,
  searchCareers: careerRepository.listCatalog,
  findCareerById: careerRepository.getCatalogById,
};

export async function loadCatalogue(filter?: CatalogueFilter): Promise<Catalogue> {
  const [catalogCareers, universities, catalogue] = await Promise.all([
    admissionCatalogRepository.searchCareers(filter),
    admissionCatalogRepository.listUniversities(),
    import('./preliminaryCatalogue'),
  ]);
  return {
    catalogCareers,
    universities,
    campuses: catalogue.preliminaryCampuses,
    regions: catalogue.admissionRegionSummary.items,
    areas: catalogue.admissionAreas,
  };
}
