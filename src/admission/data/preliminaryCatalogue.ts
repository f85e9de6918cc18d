/** The built-in careers. Load this file with `import()` only, to keep it out of the app's start. */
import { careerTable } from '#/content/admission/careerTable';
import { expandCatalogue, slug, summarizeRegions } from './expandCatalogue';

export const admissionDataset = expandCatalogue(careerTable);
export const {
  careers: preliminaryCareers,
  universities: preliminaryUniversities,
  campuses: preliminaryCampuses,
} = admissionDataset;
export const admissionRegionSummary = summarizeRegions(admissionDataset);
/** Areas of study, by their ids in the careers. */
export const admissionAreas = careerTable.areas.split('\n').map((name) => ({ id: slug(name), name }));
