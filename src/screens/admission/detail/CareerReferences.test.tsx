import { render, screen } from '@testing-library/react-native';
import { customCareer, offering } from '#/testing/careerExamples';
import { CareerReferences } from './CareerReferences';
import type { CareerDetail } from './useCareerDetail';

const noted = customCareer('dance', { referenceScore: 700, referenceScoreMeaning: 'last_selected' });
const compared = { reference: 700, difference: -40.9 };

test.each([
  ['of a custom career', noted, [], ['Referencias', 'Último seleccionado', '700']],
  [
    'of a custom career with a goal of as many points',
    noted,
    [compared],
    ['Referencias', 'Último seleccionado', '700', '700 puntos', 'Diferencia -40.9'],
  ],
  [
    'of a career without any',
    offering('law'),
    [],
    ['Referencias', 'No existen puntajes de referencia disponibles para esta carrera.'],
  ],
])('the references %s', async (_name, career, references, texts) => {
  await render(<CareerReferences detail={{ career, references } as unknown as CareerDetail} />);
  expect(screen.getAllByText(/./).map(({ props }) => props.children)).toEqual(texts);
});
