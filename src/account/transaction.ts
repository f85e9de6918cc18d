import type { Transaction } from 'firebase/firestore/lite';
import { withinTime } from '#/core/timeLimit';
import { getErrorCode } from './authErrors';
import { firebase } from './firebaseConfig';

/** Without a network every attempt is in vain, and with one a second attempt nearly always succeeds. */
const options = { maxAttempts: 2 };

/** Reads and writes documents in one step, so that devices that write at once lose nothing of each other. */
export async function inTransaction(work: (transaction: Transaction) => Promise<void>) {
  const { lite, database } = await firebase();
  const read = (transaction: Transaction) =>
    work(transaction).catch((error) => {
      // The client breaks over errors of its own kind that it doesn't know, as when a token can't be renewed.
      throw Object.assign(new Error(String(error?.message)), { code: getErrorCode(error) });
    });
  await withinTime(lite.runTransaction(database, read, options));
}
