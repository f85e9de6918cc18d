import { isSiteDataBlocked } from './siteData';

const tails = new Map<string, Promise<unknown>>();

/** Work under one name runs one after the other, in all tabs of a browser. It must not ask for its own name again. */
export function withLock<T>(name: string, work: () => Promise<T>): Promise<T> {
  // Phones, old browsers and addresses without encryption have no such locks, and mostly a single page.
  const hasLocks = typeof navigator !== 'undefined' && navigator.locks && !isSiteDataBlocked;
  if (hasLocks) return navigator.locks.request(name, work) as Promise<T>;
  const run = (tails.get(name) ?? Promise.resolve()).then(work);
  tails.set(
    name,
    run.catch(() => undefined), // Told to whoever asked for the work.
  );
  return run;
}
