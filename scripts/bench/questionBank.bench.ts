import { expandBlock, type SourceBlock } from '#/content/questions/authoring';
import { readBuiltInQuestions } from '#/study/questions/builtInQuestions';
import { filterQuestions } from '#/study/questions/questionFilters';
import { sampleSources } from '../sampleBank';

export const name = 'The question bank (1,670 questions)';

const FRAME_MS = 1000 / 60;
/** How many times slower a cheap phone is. */
const PHONE_SLOWDOWN = 4;
const ROUNDS = 15;

function timeOf(work: () => unknown) {
  const start = performance.now();
  work();
  return performance.now() - start;
}
const median = (times: number[]) => times.sort((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0;

export async function run() {
  const written = `return ${JSON.stringify(sampleSources())}`;
  /** What the first request does: reads the files of the blocks, expands them and adds the flat fields. */
  const load = () => readBuiltInQuestions((new Function(written)() as SourceBlock[]).map(expandBlock));
  const firstUse = timeOf(load);
  const json = JSON.stringify(load());
  const parse = timeOf(() => JSON.parse(json));

  const rounds = Array.from({ length: ROUNDS }, () => {
    const bank = load();
    const [first = 0, ...next] = ['u', 'un', 'uni', 'unid', 'unida', 'zapato'].map((search) =>
      timeOf(() => filterQuestions(bank, { search })),
    );
    return { first, next: median(next) };
  });

  return [
    { what: 'first use, against parsing the same data as JSON', ratio: firstUse / parse, most: 3 },
    {
      what: `first letter of a search on a phone ${PHONE_SLOWDOWN} times slower, against ten frames`,
      ratio: (median(rounds.map(({ first }) => first)) * PHONE_SLOWDOWN) / (10 * FRAME_MS),
      most: 1,
    },
    {
      what: 'each further letter on that phone, against one frame',
      ratio: (median(rounds.map(({ next }) => next)) * PHONE_SLOWDOWN) / FRAME_MS,
      most: 1,
    },
  ];
}
