import { changeSelectionMode, type ExamChoice, examOf, firstExamChoice, toggleSubject } from './examChoice';

const choice = (...subjectIds: ExamChoice['subjectIds']): ExamChoice => ({ ...firstExamChoice, subjectIds });
const fusion = (...subjectIds: ExamChoice['subjectIds']) => ({ ...choice(...subjectIds), isFusion: true });

test.each([
  ['a fusion begins with two tests', changeSelectionMode(choice('m1'), true), ['m1', 'lectora']],
  ['also when the first one is reading', changeSelectionMode(choice('lectora'), true), ['lectora', 'm2']],
  ['a single test is the one chosen first', changeSelectionMode(fusion('m2', 'ciencias'), false), ['m2']],
  ['or M1 when none is left', changeSelectionMode(fusion(), false), ['m1']],
  ['a single test gives way to the next one', toggleSubject(choice('m1'), 'historia'), ['historia']],
  ['in a fusion tests join at the end', toggleSubject(fusion('m2', 'historia'), 'm1'), ['m2', 'historia', 'm1']],
  ['and leave it', toggleSubject(fusion('m2', 'm1'), 'm2'), ['m1']],
])('%s', (_name, { subjectIds }, expected) => {
  expect(subjectIds).toEqual(expected);
});

test.each([
  [choice('m1'), 'brief', { label: 'Breve · M1', mode: 'mini', questionCount: 10, durationMinutes: 20 }],
  [
    choice('historia'),
    'full',
    { label: 'Formato PAES · HC', mode: 'subject', questionCount: 65, durationMinutes: 120, officialFormat: true },
  ],
  [
    fusion('lectora', 'm2'),
    'full',
    {
      label: 'Fusión intensiva · M2 + CL',
      mode: 'subject',
      questionCount: 40,
      durationMinutes: 80,
      officialFormat: false,
    },
  ],
] as const)('%j, %s', (chosen, lengthId, preset) => {
  expect(examOf({ ...chosen, lengthId }).preset).toEqual(preset);
});

test('one test alone is no fusion', () => {
  expect([choice('m1'), fusion('m1', 'm2'), fusion('m1')].map((chosen) => examOf(chosen).canContinue)).toEqual([
    true,
    true,
    false,
  ]);
});
