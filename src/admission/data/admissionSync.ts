import { studentAtDevice } from '#/core/saving/student';
import { offlineSyncEngine } from '#/sync/offlineSyncEngine';
import { firebaseSyncStorage } from '#/sync/syncStorage';
import { admissionGuestScope } from './admissionScope';
import { admissionStores } from './repositories';

export class AdmissionRepositorySyncService {
  /** Needs no network: what a guest has made is the account's from the sign-in on. */
  async migrateGuestToUser(userId: string) {
    const guests = (await firebaseSyncStorage.guestsOf(userId)).map(admissionGuestScope);
    await Promise.all(admissionStores.map((store) => store.takeOver(userId, guests)));
  }

  /** Each kind of records for itself: one that fails waits for the next time. Rejects with the first failure. */
  async sync(userId: string) {
    const outcomes = await Promise.allSettled(admissionStores.map((store) => store.synchronise(userId)));
    for (const outcome of outcomes) if (outcome.status === 'rejected') throw outcome.reason;
  }
}
export const admissionRepositorySyncService = new AdmissionRepositorySyncService();

/** What the planner has to do when an account is at the device. */
export class AdmissionFirebaseSyncCoordinator {
  /** At each report of a signed-in account. */
  async migrateGuestToUser(userId: string) {
    await admissionRepositorySyncService.migrateGuestToUser(userId);
    await offlineSyncEngine.migrateGuestData(userId);
    await admissionRepositorySyncService.sync(userId);
    await offlineSyncEngine.flush();
  }

  /** At each return to the foreground: phones keep an app open for days. */
  async retryPendingOperations() {
    const userId = studentAtDevice()?.userId;
    if (userId) await admissionRepositorySyncService.sync(userId);
    await offlineSyncEngine.flush();
  }
}
export const admissionFirebaseSyncCoordinator = new AdmissionFirebaseSyncCoordinator();
