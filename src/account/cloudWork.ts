import { withLock } from '#/platform/lock';

/** One tab sends at a time. */
export const whileSending = <T>(work: () => Promise<T>) => withLock('quillora-sending', work);

/** One synchronisation of device and cloud at a time, in all tabs; it may send. */
export const whileSynchronising = <T>(work: () => Promise<T>) => withLock('quillora-synchronising', work);

/** Begins once what runs has ended, in all tabs; until the work has ended, nothing else reaches the cloud. */
export const whileNothingIsSent = <T>(work: () => Promise<T>) => whileSynchronising(() => whileSending(work));

/** One sign-in, sign-out or deletion at a time, in all tabs. */
export const whileAccessChanges = <T>(work: () => Promise<T>) => withLock('quillora-access', work);
