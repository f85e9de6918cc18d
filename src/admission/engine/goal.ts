import type { CareerProjection } from '../data/projectionSchemas';
import type { CareerPreference } from '../data/studentSchemas';
import { type Career, isOfCatalogue } from './career';

/**
 * The score that the student's score is compared with: the goal of her target, else the reference that she has entered
 * for a custom career, else the reference of her latest projection for a career of the catalogue.
 */
export const goalOf = (
  career: Career | undefined,
  target: Pick<CareerPreference, 'targetScore'> | undefined,
  latest?: CareerProjection,
): number | null =>
  target?.targetScore ?? (career && !isOfCatalogue(career) ? career.referenceScore : (latest?.referenceScore ?? null));
