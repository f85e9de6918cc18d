import { changeSelectionMode, type ExamChoice, examOf, initialExamChoice, toggleSubject } from './examChoice';

const choice = (...subjectIds: ExamChoice['subjectIds']): ExamChoice => ({ ...initialExamChoice, subjectIds });
const fusion = (...subjectIds: ExamChoice['subjectIds']) => ({ ...choice(...subjectIds), isFusion: true });

test.each([
  ['a fusion exam begins with two subjects', changeSelectionMode(choice('m1'), true), ['m1', 'lectora']],
  ['a fusion exam that begins with reading adds M2', changeSelectionMode(choice('lectora'), true), ['lectora', 'm2']],
  ['changing from a fusion exam keeps its first subject', changeSelectionMode(fusion('m2', 'ciencias'), false), ['m2']],
  ['changing from a fusion exam without subjects chooses M1', changeSelectionMode(fusion(), false), ['m1']],
  ['in an exam of one subject, another one replaces it', toggleSubject(choice('m1'), 'historia'), ['historia']],
  [
    'in a fusion exam, a new subject comes last',
    toggleSubject(fusion('m2', 'historia'), 'm1'),
    ['m2', 'historia', 'm1'],
  ],
  ['in a fusion exam, tapping a chosen subject removes it', toggleSubject(fusion('m2', 'm1'), 'm2'), ['m1']],
])('%s', (_name, { subjectIds }, expected) => {
  expect(subjectIds).toEqual(expected);
});

test.each([
  [
    'a brief exam on M1',
    { label: 'Breve · M1', mode: 'mini', questionCount: 10, durationMinutes: 20 },
    choice('m1'),
    'brief',
  ],
  [
    'an exam on history in full length',
    { label: 'Formato PAES · HC', mode: 'subject', questionCount: 65, durationMinutes: 120, officialFormat: true },
    choice('historia'),
    'full',
  ],
  [
    'a fusion exam in full length',
    {
      label: 'Fusión intensiva · M2 + CL',
      mode: 'subject',
      questionCount: 40,
      durationMinutes: 80,
      officialFormat: false,
    },
    fusion('lectora', 'm2'),
    'full',
  ],
] as const)('%s has the settings %j', (_name, preset, chosen, lengthId) => {
  expect(examOf({ ...chosen, lengthId }).preset).toEqual(preset);
});

test('a fusion exam needs at least two subjects to continue', () => {
  expect([choice('m1'), fusion('m1', 'm2'), fusion('m1')].map((chosen) => examOf(chosen).canContinue)).toEqual([
    true,
    true,
    false,
  ]);
});
