const ROUNDS = 120;

/**
 * The longest time that each function took in the quickest quarter of its rounds: slower rounds may include garbage
 * collection for another function. The functions run in turns, so that a busy moment affects all of them.
 */
export function timesOf<Name extends string>(works: Record<Name, () => unknown>): Record<Name, number> {
  const entries = Object.entries(works) as [Name, () => unknown][];
  const times = Object.fromEntries(entries.map(([key]) => [key, [] as number[]])) as Record<Name, number[]>;
  for (let round = 0; round < ROUNDS; round += 1) {
    for (const [key, work] of entries) {
      const start = performance.now();
      work();
      times[key].push(performance.now() - start);
    }
  }
  const quick = (list: number[]) => list.sort((a, b) => a - b)[Math.floor(list.length / 4)] as number;
  return Object.fromEntries(entries.map(([key]) => [key, quick(times[key])])) as Record<Name, number>;
}
