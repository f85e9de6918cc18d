import { render, screen } from '@testing-library/react-native';
import { customCareer, target } from '#/testing/careerExamples';
import { References } from './CareerStanding';
import type { CareerDetail } from './useCareerDetail';

const goal = { referenceScore: 700, referenceScoreMeaning: 'personal_target' } as const;
const listed = [{ reference: 700, isGoal: true, difference: -10 }];

test.each([
  ['a goal that is listed with its difference', goal, listed, 700, ['Meta personal', '700 puntos']],
  ['a goal that no score was compared with yet', goal, [], 700, ['Meta personal', '700']],
  [
    'a score of others, as high as her goal',
    { ...goal, referenceScoreMeaning: 'last_selected' } as const,
    listed,
    700,
    ['Último seleccionado', '700', 'Meta personal', '700 puntos'],
  ],
])('the references of an own career show once %s', async (_name, noted, references, targetScore, expected) => {
  const detail = { career: customCareer('own', noted), references, target: target('target', { targetScore }) };
  await render(<References detail={detail as unknown as CareerDetail} />);
  const shown = screen.getAllByText(/^(Meta|Último|700)/).map(({ props }) => props.children);
  expect(shown).toEqual(expected);
});
