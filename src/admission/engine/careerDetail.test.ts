import { customCareer, offering, weighting } from '#/testing/careerExamples';
import { weightingOf } from './activeWeighting';
import { buildCareerDetailConfigurations, chosenConfiguration } from './careerDetail';

const psychology = offering('psychology');
const dance = customCareer('dance');
const weightings = [
  weighting('own', 'psychology'),
  weighting('steps', '', { careerOfferingId: null, customCareerId: 'dance' }),
];

test.each([
  ['what the student picks', psychology, 'official', 'own', 'official'],
  ['what its target uses', psychology, undefined, 'own', 'own'],
  ['official weights for a target without its own', psychology, undefined, null, 'official'],
  ["the student's own weights for any other career", psychology, undefined, undefined, 'own'],
  ['official weights where she has none', offering('law'), undefined, undefined, 'official'],
  ['the record for a target that nothing weighs', dance, undefined, null, 'custom-record'],
  ['the weights that there are', dance, undefined, undefined, 'steps'],
  ['official weights where those of its target are gone', psychology, 'gone', 'gone', 'official'],
  ['the record where it has no official ones', offering('art', { weights: null }), undefined, undefined, 'catalog'],
])('a career opens on %s', (_name, career, chosenId, weightingConfigurationId, expected) => {
  const source = career.recordType === 'catalog' ? 'catalog' : 'custom';
  const target = weightingConfigurationId === undefined ? undefined : { weightingConfigurationId };
  const configurations = buildCareerDetailConfigurations(career, source, weightings);
  expect(chosenConfiguration(configurations, chosenId, weightingOf(career, target, weightings))?.id).toBe(expected);
});
