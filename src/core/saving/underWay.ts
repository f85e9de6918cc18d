import { DEVICE_PATIENCE_MS } from '../deferred';
import { withinTime } from '../timeLimit';

const savings = new Set<Promise<unknown>>();

/** For what a student saves in several steps: the run of the app that knows her doesn't end before. */
export function untilSaved<T>(work: Promise<T>): Promise<T> {
  savings.add(work);
  const end = () => savings.delete(work);
  work.then(end, end);
  return work;
}

/** Settles once nothing is being saved any more, what follows from one saving included, or it takes too long. */
export const whenNothingIsSaved = () => withinTime(settle(), DEVICE_PATIENCE_MS).catch(() => undefined);

async function settle() {
  while (savings.size > 0) {
    await Promise.allSettled(savings);
    await new Promise((done) => setTimeout(done, 0));
  }
}
