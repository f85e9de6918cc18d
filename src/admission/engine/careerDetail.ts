import { compareNames } from '#/core/order';
import type { CareerOffering, WeightingConfiguration } from '../data/catalogueSchemas';
import type { CareerWeights } from '../data/scoreFactors';
import { type ActiveWeighting, byCreation, OFFICIAL_WEIGHTING_NAME } from './activeWeighting';
import { type Career, type CareerSource, careerKey, careerKeyOf, isOfCatalogue } from './career';
import { type CareerWeightingResult, calculateCareerWeighting, type WeighedScore } from './careerWeighting';
import { ownWeighting, weightingName } from './ownWeighting';

/** An entry in a career's list of weightings. The first one is the career's own entry, which may have no weights. */
export interface CareerDetailConfiguration {
  id: string;
  label: string;
  kind: 'catalog' | 'custom' | 'official';
  /** Null in the career's own entry if it has no official weights. */
  weights: CareerWeights | null;
  /** Null unless it is stored. */
  weightingId: string | null;
  configuration: WeightingConfiguration | null;
}

/** First the career's own entry, with any official weights, then the stored weightings, the oldest first. */
export function buildCareerDetailConfigurations(
  career: Career,
  source: CareerSource,
  configurations: readonly WeightingConfiguration[],
): CareerDetailConfiguration[] {
  const builtIn = { weights: null, weightingId: null, configuration: null };
  const key = careerKey(source, career.id);
  const entries: CareerDetailConfiguration[] = [
    !isOfCatalogue(career)
      ? { ...builtIn, id: 'custom-record', label: 'Datos de la carrera', kind: 'custom' }
      : career.weights
        ? { ...builtIn, id: 'official', label: OFFICIAL_WEIGHTING_NAME, kind: 'official', weights: career.weights }
        : { ...builtIn, id: 'catalog', label: catalogueLabel(career), kind: 'catalog' },
  ];
  const stored = configurations
    .filter((configuration) => careerKeyOf(configuration) === key)
    .sort((one, other) => byCreation(one, other) || compareNames(one.name, other.name));
  for (const configuration of stored)
    entries.push({
      id: configuration.id,
      label: configuration.name,
      kind: configuration.type === 'official' ? 'official' : 'custom',
      weights: configuration.weights,
      weightingId: configuration.id,
      configuration,
    });
  return entries;
}

/** What the student has chosen, else the weighting that other screens use, else the career's own entry. */
export const chosenConfiguration = (
  configurations: readonly CareerDetailConfiguration[],
  chosenId: string | undefined,
  active: ActiveWeighting | undefined,
) =>
  configurations.find(({ id }) => id === chosenId) ??
  configurations.find(({ weights, weightingId }) => weights && weightingId === active?.id) ??
  configurations[0];

const catalogueLabel = ({ datasetStatus, processYear }: CareerOffering) =>
  datasetStatus === 'official' ? `Catálogo ${processYear}` : 'Catálogo preliminar';

export const calculateCareerDetailProjection = (
  { weights }: CareerDetailConfiguration,
  scores: readonly WeighedScore[],
  calculatedAt: string,
): CareerWeightingResult | null => weights && calculateCareerWeighting({ weights, scores, calculatedAt });

/** A copy is the student's own, whatever it is made from. */
export const duplicateCareerDetailConfiguration = (
  { label, weights }: CareerDetailConfiguration,
  source: CareerSource,
  careerId: string,
  id: string,
  createdAt: string,
): WeightingConfiguration | null =>
  weights &&
  ownWeighting({ id, name: weightingName('', label, ' (copia)'), source, careerId, weights, now: createdAt });
