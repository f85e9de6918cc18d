import { DEVICE_PATIENCE_MS } from '../deferred';
import { pause } from '../pause';
import { withinTime } from '../timeLimit';

const savings = new Set<Promise<unknown>>();

/** Wrap work that saves in several steps: before the app restarts for another student, it waits for that work. */
export function untilSaved<T>(work: Promise<T>): Promise<T> {
  savings.add(work);
  const end = () => savings.delete(work);
  work.then(end, end);
  return work;
}

/** Settles once all such work has ended, including what it has started in turn, or when it takes too long. */
export const whenNothingIsSaved = () => withinTime(settle(), DEVICE_PATIENCE_MS).catch(() => undefined);

async function settle() {
  while (savings.size > 0) {
    await Promise.allSettled(savings);
    await pause(0);
  }
}
