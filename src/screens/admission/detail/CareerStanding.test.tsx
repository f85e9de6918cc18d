import { render, screen } from '@testing-library/react-native';
import type { CustomCareer } from '#/admission/data/studentSchemas';
import { customCareer, target } from '#/testing/careerExamples';
import { References } from './CareerStanding';
import type { CareerDetail } from './useCareerDetail';

const labelsOf = async (noted: Partial<CustomCareer>, goal: number | null, past: readonly number[]) => {
  const detail = {
    career: customCareer('dance', { referenceScore: 700, ...noted }),
    target: goal && target('target', { targetScore: goal }),
    references: past.map((reference) => ({ reference, isGoal: true, difference: null })),
  };
  await render(<References detail={detail as CareerDetail} />);
  return screen.getAllByText(/^(Meta|Último) /).map(({ props }) => props.children);
};

test.each([
  ['no target', null, [], ['Meta personal']],
  ['only an earlier goal in her history', null, [650], ['Meta personal', 'Meta anterior']],
  ['that goal for her target', 700, [700], ['Meta personal']],
  ['another goal for it', 750, [750, 700], ['Meta personal', 'Meta anterior']],
  ['a target that she has removed', null, [750, 700], ['Meta anterior', 'Meta personal']],
])('the goal of a career of her own stands once among its references, with %s', async (_name, goal, past, labels) => {
  expect(await labelsOf({ referenceScoreMeaning: 'personal_target' }, goal, past)).toEqual(labels);
});

test('a score of others that is as high as her goal stands beside it', async () => {
  expect(await labelsOf({ referenceScoreMeaning: 'last_selected' }, 700, [700])).toEqual([
    'Último seleccionado',
    'Meta personal',
  ]);
});
