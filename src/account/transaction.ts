import type { Transaction } from 'firebase/firestore/lite';
import { withinTime } from '#/core/timeLimit';
import { firebase } from './firebaseConfig';

/** Without a network every attempt is in vain, and with one a second attempt nearly always succeeds. */
const options = { maxAttempts: 2 };

/**
 * Reads and writes documents in one step, so that devices that write at once lose nothing of each other. The client's own
 * transaction breaks when the student's token can't be renewed: that is seen to before.
 */
export async function inTransaction(work: (transaction: Transaction) => Promise<void>) {
  const { auth, lite, database } = await firebase();
  await withinTime(Promise.resolve(auth.currentUser?.getIdToken()));
  await withinTime(lite.runTransaction(database, work, options));
}
