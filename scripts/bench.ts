import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { savingTimes } from './bench/savingScores';
import { startTimes } from './bench/start';
import { root } from './install.mjs';

export interface Measure {
  what: string;
  /** The measured time divided by another one, mostly of the same run, so that it hardly depends on the machine. */
  ratio: number;
  most: number;
}

const SAMPLE_MS = 300;
/** With a smaller share of the processor, other processes have disturbed the measurement. */
const MIN_PROCESSOR_SHARE = 0.9;

/** The share of a processor's time that this process gets when it asks for all of it. */
function shareOfProcessor() {
  const [began, before] = [performance.now(), process.cpuUsage()];
  while (performance.now() - began < SAMPLE_MS);
  const { user, system } = process.cpuUsage(before);
  return (user + system) / 1000 / (performance.now() - began);
}

async function show(name: string, measure: () => Promise<Measure[]> | Measure[]) {
  const before = shareOfProcessor();
  const measures = await measure();
  const isBusy = Math.min(before, shareOfProcessor()) < MIN_PROCESSOR_SHARE;
  console.log(`\n${name}${isBusy ? ': this machine is too busy to judge' : ''}`);
  for (const { what, ratio, most } of measures) {
    const isMet = ratio <= most;
    console.log(`${isBusy ? '?' : isMet ? '✓' : '✗'} ${ratio.toFixed(2)} (at most ${most}) ${what}`);
    if (isBusy || !isMet) process.exitCode = 1;
  }
}

async function measureAll() {
  const folder = join(root, 'scripts', 'bench');
  for (const file of readdirSync(folder)
    .filter((name) => name.endsWith('.bench.ts'))
    .sort()) {
    const { name, run } = await import(join(folder, file));
    await show(name, run);
  }
  await show('Saving scores', savingTimes);
  await show('Opening the app', startTimes);
}

void measureAll();
