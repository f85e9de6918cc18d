import { loadCatalogue, NO_CATALOGUE } from '../data/catalogue';
import { careerPreferenceRepository, careerRepository, weightingConfigurationRepository } from '../data/repositories';

/** Everything that a list of the student's targets is made from. The catalogue is loaded only if a target is in it. */
export async function readTargets() {
  const [preferences, customCareers, weightings] = await Promise.all([
    careerPreferenceRepository.list(),
    careerRepository.listCustom(),
    weightingConfigurationRepository.list(),
  ]);
  const needsCatalogue = preferences.some(({ careerOfferingId }) => careerOfferingId !== null);
  return { preferences, customCareers, weightings, ...(await (needsCatalogue ? loadCatalogue() : NO_CATALOGUE)) };
}
