import type { AcademicScore } from '../data/studentSchemas';
import { profile, score, TIME } from './fixtures';
import { editScore, rebaseScoreDraft, type ScoreDraft, type ScoreEdit, scoreDraftOf } from './scoreDraft';

const estimate = score('reading', 712, { origin: 'estimated_by_app', sourceSessionId: 'exam-1', obtainedAt: TIME });
const stored = profile({ scores: [estimate, score('nem', 700)] });
const after = (...edits: ScoreEdit[]) => edits.reduce(editScore, scoreDraftOf(stored, 2027));
const reading = ({ scores }: ScoreDraft) => scores.find(({ factor }) => factor === 'reading') as AcademicScore;

const typed = (value: number | null): ScoreEdit => ({ type: 'typed', factor: 'reading', value });
const marked = (origin: 'manual' | 'official'): ScoreEdit => ({ type: 'marked', factor: 'reading', origin });
const restored: ScoreEdit = { type: 'restored', factor: 'reading' };

test.each<[string, ScoreEdit[], Partial<AcademicScore>, string[]]>([
  ['typed over', [typed(750)], { value: 750, origin: 'manual' }, ['reading']],
  [
    'typed over and brought back',
    [typed(750), restored],
    { value: 712, origin: 'estimated_by_app', sourceSessionId: 'exam-1' },
    [],
  ],
  ['emptied', [typed(750), typed(null)], { value: null, origin: 'not_available' }, []],
  ['taken over as typed', [marked('manual')], { value: 712, origin: 'manual' }, ['reading']],
  ['made official', [marked('official')], { value: 712, origin: 'official', isVerified: true }, []],
  ['typed as it was', [typed(712)], { value: 712, origin: 'estimated_by_app' }, []],
])('an estimate that is %s', (_name, edits, expected, replaced) => {
  const draft = after(...edits);
  expect(reading(draft)).toMatchObject(expected);
  expect(draft.replaced).toEqual(replaced);
  expect(draft.estimates).toMatchObject([{ factor: 'reading', value: 712, sourceSessionId: 'exam-1' }]);
});

test('what was typed while the scores could not be read stays over those that are read later', () => {
  const guessed = [typed(750)].reduce(editScore, scoreDraftOf(null, 2027));
  const draft = rebaseScoreDraft(guessed, stored, 2027);
  expect(draft.scores.filter(({ value }) => value !== null).map(({ factor, value }) => [factor, value])).toEqual([
    ['nem', 700],
    ['reading', 750],
  ]);
  expect(draft.estimates).toMatchObject([{ value: 712 }]);
});
