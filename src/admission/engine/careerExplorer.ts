import { normalizeAdmissionName } from '../data/admissionValidators';
import type { Campus, CareerOffering, University, WeightingConfiguration } from '../data/catalogueSchemas';
import { type AdmissionDatasetStatus, type AdmissionTestId, admissionTestIdSchema } from '../data/fieldSchemas';
import type { CareerProjection, ProjectionStatus } from '../data/projectionSchemas';
import type { CareerWeights, ElectiveRule } from '../data/scoreFactors';
import type { AcademicScore, CareerPreference, CustomCareer } from '../data/studentSchemas';
import { type Career, type CareerSource, careerKey, careerKeyOf } from './career';
import { pointsBetween } from './careerWeighting';
import { projectedScoresFor } from './projectedScores';

interface Places {
  universities: readonly University[];
  campuses?: readonly Campus[];
  regions?: readonly { code: string; name: string }[];
}

export interface CareerExplorerIndexInput extends Places {
  catalogCareers: readonly CareerOffering[];
  customCareers: readonly CustomCareer[];
  targets: readonly CareerPreference[];
  projections: readonly CareerProjection[];
  weightings: readonly WeightingConfiguration[];
  academicScores?: readonly AcademicScore[];
  calculatedAt?: string;
}

/** What is known of a career, whoever looks at it. */
interface CareerFacts {
  id: string;
  source: CareerSource;
  datasetStatus: AdmissionDatasetStatus;
  name: string;
  universityName: string;
  universityId: string | null;
  code: string | null;
  campusName: string | null;
  city: string | null;
  regionCode: string | null;
  regionName: string | null;
  areaId: string;
  requiredTests: readonly AdmissionTestId[];
  requiresMathM2: boolean;
  electiveRequirement: ElectiveRule;
  /** Whichever of science and history is worth more counts. */
  allowsBestElective: boolean;
  updatedAt: string;
  searchText: string;
}

/** What the student's own records say of it. */
interface CareerStanding {
  weightingStatus: 'custom' | 'official' | 'unavailable';
  weightingId: string | null;
  projectedScore: number | null;
  projectionStatus: ProjectionStatus | null;
  referenceDifference: number | null;
  isTarget: boolean;
}

export interface CareerExplorerItem extends CareerFacts, CareerStanding {}

/** One row for each career of the catalogue, then for each of the student's own that is not archived. */
export function buildCareerExplorerIndex(input: CareerExplorerIndexInput): CareerExplorerItem[] {
  const configurations = new Map(input.weightings.map((configuration) => [careerKeyOf(configuration), configuration]));
  const standingOf = standings(input, configurations);
  const rowOf = catalogueRows(input);
  const regionNames = new Map(input.regions?.map(({ code, name }) => [code, name]));
  return [
    ...input.catalogCareers.map((career) =>
      rowOf(career, standingOf(careerKey('catalog', career.id), career.weights, null)),
    ),
    ...input.customCareers
      .filter(({ archivedAt }) => archivedAt === null)
      .map((career) => {
        const key = careerKey('custom', career.id);
        return {
          ...customFacts(career, regionNames, configurations.get(key)?.weights),
          ...standingOf(key, null, career.referenceScore),
        };
      }),
  ];
}

function standings(
  { targets, projections, academicScores, calculatedAt }: CareerExplorerIndexInput,
  configurations: ReadonlyMap<string, WeightingConfiguration>,
) {
  const targetKeys = new Set(targets.map(careerKeyOf));
  const latest = latestProjectionByCareer(projections);
  const weigh = academicScores && calculatedAt ? projectedScoresFor(academicScores, calculatedAt) : undefined;
  return (key: string, officialWeights: CareerWeights | null, reference: number | null): CareerStanding => {
    const configuration = configurations.get(key);
    const weights = configuration?.weights ?? officialWeights;
    const live = weights && weigh?.(key, weights);
    const last = latest.get(key);
    const projectedScore = live?.projectedScore ?? last?.weightedScore ?? null;
    const isComparable = live && projectedScore !== null && reference !== null;
    return {
      weightingStatus: configuration ? 'custom' : officialWeights ? 'official' : 'unavailable',
      weightingId: configuration?.id ?? null,
      projectedScore,
      projectionStatus: live?.projectionStatus ?? last?.status ?? null,
      referenceDifference:
        last?.differenceFromReference ?? (isComparable ? pointsBetween(reference, projectedScore) : null),
      isTarget: targetKeys.has(key),
    };
  };
}

function latestProjectionByCareer(projections: readonly CareerProjection[]) {
  const latest = new Map<string, CareerProjection>();
  for (const projection of projections) {
    const key = careerKeyOf(projection);
    const known = latest.get(key);
    if (!known || known.calculatedAt < projection.calculatedAt) latest.set(key, projection);
  }
  return latest;
}

/** Words that students search a university by, beside its names. */
const UNIVERSITY_ALIASES: Readonly<Record<string, readonly string[]>> = {
  'universidad-tecnologica-metropolitana': ['utem'],
};

const searchTextOf = (...parts: readonly (string | null | undefined)[]) =>
  normalizeAdmissionName(parts.filter(Boolean).join(' '));

function catalogueFacts({ universities, campuses, regions }: Places) {
  const universitiesById = new Map(universities.map((university) => [university.id, university]));
  const campusNames = new Map(campuses?.map(({ id, name }) => [id, name]));
  const regionNames = new Map(regions?.map(({ code, name }) => [code, name]));
  return (career: CareerOffering): CareerFacts => {
    const { name, code, city, regionCode, areaId, universityId } = career;
    const university = universitiesById.get(universityId);
    const universityName = university?.name ?? universityId;
    const campusName = campusNames.get(career.campusId) ?? career.campusId;
    const regionName = regionNames.get(regionCode) ?? regionCode;
    const aliases = [university?.shortName, ...(UNIVERSITY_ALIASES[universityId] ?? [])];
    return {
      id: career.id,
      source: 'catalog',
      datasetStatus: career.datasetStatus,
      name,
      universityName,
      universityId,
      code,
      campusName,
      city,
      regionCode,
      regionName,
      areaId,
      requiredTests: career.requiredTests,
      requiresMathM2: career.requiresMathM2,
      electiveRequirement: career.electiveRequirement,
      allowsBestElective: countsBetterElective(career, career.weights),
      updatedAt: career.updatedAt,
      searchText: searchTextOf(
        name,
        universityName,
        university?.code,
        ...aliases,
        code,
        campusName,
        city,
        regionCode,
        regionName,
        areaId,
      ),
    };
  };
}

const countsBetterElective = ({ electiveRequirement }: Career, weights: CareerWeights | null | undefined) =>
  (weights?.electiveRule ?? electiveRequirement) === 'best_of_science_or_history';

interface CatalogueRows extends Places {
  rowOf: (career: CareerOffering, standing: CareerStanding) => CareerExplorerItem;
}
let latestRows: CatalogueRows | undefined;

/** A row that nothing has changed for stays the same object from one index to the next: only what differs is drawn. */
function catalogueRows({ universities, campuses, regions }: Places): CatalogueRows['rowOf'] {
  const isKnown =
    latestRows?.universities === universities && latestRows.campuses === campuses && latestRows.regions === regions;
  if (latestRows && isKnown) return latestRows.rowOf;
  const factsOf = catalogueFacts({ universities, campuses, regions });
  const rows = new WeakMap<CareerOffering, CareerExplorerItem>();
  const rowOf: CatalogueRows['rowOf'] = (career, standing) => {
    const before = rows.get(career);
    if (before && isStillSo(before, standing)) return before;
    const row = { ...(before ?? factsOf(career)), ...standing };
    rows.set(career, row);
    return row;
  };
  latestRows = { universities, campuses, regions, rowOf };
  return rowOf;
}

const isStillSo = (row: CareerExplorerItem, standing: CareerStanding) =>
  row.projectedScore === standing.projectedScore &&
  row.projectionStatus === standing.projectionStatus &&
  row.referenceDifference === standing.referenceDifference &&
  row.isTarget === standing.isTarget &&
  row.weightingId === standing.weightingId &&
  row.weightingStatus === standing.weightingStatus;

function customFacts(
  career: CustomCareer,
  regionNames: ReadonlyMap<string, string>,
  weights: CareerWeights | undefined,
): CareerFacts {
  const { name, universityName, code, campusName, city, regionCode, areaId } = career;
  const regionName = regionCode && (regionNames.get(regionCode) ?? regionCode);
  const weighedTests = admissionTestIdSchema.options.filter((test) => weights && weights[test] > 0);
  return {
    id: career.id,
    source: 'custom',
    datasetStatus: 'official',
    name,
    universityName,
    universityId: null,
    code,
    campusName,
    city,
    regionCode,
    regionName,
    areaId,
    requiredTests: career.requiredTests.length > 0 ? career.requiredTests : weighedTests,
    requiresMathM2: career.requiresMathM2,
    electiveRequirement: career.electiveRequirement,
    allowsBestElective: countsBetterElective(career, weights),
    updatedAt: career.updatedAt,
    searchText: searchTextOf(name, universityName, code, campusName, city, regionCode, regionName, areaId),
  };
}
