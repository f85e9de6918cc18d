import { render, screen } from '@testing-library/react-native';
import { buildTargetCareerItems } from '#/admission/engine/targetCareers';
import { customCareer, offering, profile, scores, target } from '#/testing/careerExamples';
import { someWeights } from '#/testing/plannerRecords';
import { Comparison } from './Comparison';

const careers = {
  catalogCareers: [offering('psychology', { weights: someWeights() })],
  customCareers: [customCareer('own')],
  universities: [],
  weightings: [],
  projections: [],
};
const official = { careerOfferingId: 'psychology' };
const own = { careerOfferingId: null, customCareerId: 'own' };

test.each([
  ['there are no scores yet', official, null, ['Avance: —', 'Faltantes: Todos', 'Mayor impacto: —']],
  [
    'there are neither scores nor weights',
    own,
    null,
    ['Avance: Sin meta', 'Faltantes: Todos', 'Mayor impacto: Sin ponderación'],
  ],
  ['the career no longer exists', { careerOfferingId: 'gone' }, profile(), ['Faltantes: —']],
  ['some scores are missing', official, profile({ scores: scores({ nem: 700, reading: 650 }) }), ['Avance: —']],
  ['all scores are known', official, profile(), ['Avance: 94%', 'Faltantes: Ninguno']],
])('the comparison shows only what is known if %s', async (_name, career, scored, expected) => {
  const preferences = [target('target', { ...career, targetScore: career === official ? 700 : null })];
  const rows = buildTargetCareerItems({ ...careers, preferences, profile: scored });
  await render(
    <Comparison
      rows={rows.map((row) => ({ ...row, id: row.preference.id }))}
      hasProfile={scored !== null}
      onClose={jest.fn()}
    />,
  );
  for (const name of expected) expect(screen.getByLabelText(name)).toBeTruthy();
});
