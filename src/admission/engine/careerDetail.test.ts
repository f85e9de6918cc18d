import { buildCareerDetailConfigurations, chosenConfiguration } from './careerDetail';
import { customCareer, offering, weighting } from './fixtures';

const psychology = buildCareerDetailConfigurations(offering('psychology'), 'catalog', [weighting('own', 'psychology')]);
const dance = buildCareerDetailConfigurations(customCareer('dance'), 'custom', [
  { ...weighting('steps', 'dance'), careerOfferingId: null, customCareerId: 'dance' },
]);

test.each([
  ['what the student picks', psychology, 'catalog', 'own', 'catalog'],
  ['what its target uses', psychology, undefined, 'own', 'own'],
  ['official weights for a target without its own', psychology, undefined, null, 'official'],
  ['official weights for any other career', psychology, undefined, undefined, 'official'],
  ['the record for a target that nothing weighs', dance, undefined, null, 'custom-record'],
  ['the first weights that there are', dance, undefined, undefined, 'steps'],
  ['the first weights where those of the target are gone', dance, 'gone', 'gone', 'steps'],
])('a career opens on %s', (_name, configurations, chosenId, weightingConfigurationId, expected) => {
  const target = weightingConfigurationId === undefined ? undefined : { weightingConfigurationId };
  expect(chosenConfiguration(configurations, chosenId, target)?.id).toBe(expected);
});
