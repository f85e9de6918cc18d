import { anExamResult } from '#/testing/studyExamples';
import { evolutionAmong } from './comparison';

const at = (day: number) => `2026-03-0${day}T12:00:00.000Z`;
const m1 = anExamResult(at(2), 820);
const lectora = anExamResult(at(3), 640, { subjectIds: ['lectora'] });
const both = { subjectIds: ['m1', 'lectora'] as ['m1', 'lectora'] };

test.each([
  ['the very first one', m1, [], 'Primer simulacro registrado'],
  ['the first of another subject', lectora, [m1], ''],
  [
    'one of a subject with others in between',
    anExamResult(at(4), 730),
    [m1, lectora],
    'Variación de -90 puntos estimados',
  ],
  [
    'one that is looked at again later',
    m1,
    [anExamResult(at(1), 700), anExamResult(at(9), 1000)],
    'Subiste 120 puntos estimados',
  ],
  [
    'two subjects in another order',
    anExamResult(at(4), 700, both),
    [m1, anExamResult(at(1), 700, { subjectIds: ['lectora', 'm1'] })],
    'Mantienes tu estimación anterior',
  ],
  [
    'the first by a new conversion',
    { ...anExamResult(at(4), 830), conversionTableVersion: 'quillora-estimate-v3' },
    [m1],
    '',
  ],
  ['one without an answer', anExamResult(at(1), 100, { answered: 0 }), [], ''],
  [
    'the first after one without an answer',
    m1,
    [anExamResult(at(1), 100, { answered: 0 })],
    'Primer simulacro registrado',
  ],
  ['a short one', anExamResult(at(4), 1000, { answered: 4, total: 4 }), [m1], ''],
  [
    'one after a short and an unanswered one',
    anExamResult(at(4), 700),
    [anExamResult(at(1), 1000, { answered: 4, total: 4 }), anExamResult(at(2), 100, { answered: 4 })],
    '',
  ],
])('%s', (_name, result, others, label) => {
  expect(evolutionAmong([...others, result], result).label).toBe(label);
});
