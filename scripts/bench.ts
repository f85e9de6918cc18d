import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { savingTimes } from './bench/savingScores';
import { startTimes } from './bench/start';
import { root } from './install.mjs';

export interface Measure {
  what: string;
  /** Measured against something else in the same run, so that it holds on any machine. */
  ratio: number;
  most: number;
}

const show = (name: string, measures: Measure[]) => {
  console.log(`\n${name}`);
  for (const { what, ratio, most } of measures) {
    const isMet = ratio <= most;
    console.log(`${isMet ? '✓' : '✗'} ${ratio.toFixed(2)} (at most ${most}) ${what}`);
    if (!isMet) process.exitCode = 1;
  }
};

async function measureAll() {
  const folder = join(root, 'scripts', 'bench');
  for (const file of readdirSync(folder)
    .filter((name) => name.endsWith('.bench.ts'))
    .sort()) {
    const { name, run } = await import(join(folder, file));
    show(name, await run());
  }
  show('Saving scores', await savingTimes());
  show('Opening the app', await startTimes());
}

void measureAll();
