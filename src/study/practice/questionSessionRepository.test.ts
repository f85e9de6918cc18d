import { clock } from '#/core/clock';
import { stored } from '#/testing/memoryStorage';
import { questionSessionRepository as log } from './questionSessionRepository';

const input = { questionIds: ['q1'], source: 'mixed' as const };
const KEY = 'quillora-practice-sessions-v1:engine';

let now = Date.parse('2026-03-10T12:00:00.000Z');
beforeEach(() => {
  stored.clear();
  jest.spyOn(clock, 'now').mockImplementation(() => {
    now += 1000;
    return now;
  });
});

test('the log keeps the fifty latest question sessions, the last changed one first', async () => {
  const created = [];
  for (let count = 0; count < 51; count += 1) created.push(await log.create(input));
  const [gone, first, second] = created.map(({ id }) => id) as [string, string, string];
  await log.updateStatus(first, 'completed');
  expect(await log.getById(gone)).toBeNull();
  expect(await log.updateStatus(gone, 'completed')).toBeNull();
  const all = await log.list();
  expect([all.length, all[0]?.id, all.at(-1)?.id]).toEqual([50, first, second]);
  expect(await log.list('completed')).toMatchObject([{ id: first, settings: {} }]);
});

test('an invalid question session is refused, and a log that cannot be read counts as empty', async () => {
  await expect(log.create({ ...input, questionIds: [] })).rejects.toThrow();
  expect(stored.has(KEY)).toBe(false);
  stored.set(KEY, '[{"id":"a"}]');
  expect(await log.list()).toEqual([]);
});
