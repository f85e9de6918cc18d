import { studentAtDevice } from '#/core/saving/student';
import { recordFailure } from '#/core/telemetryService';
import { offlineSyncEngine } from '#/sync/offlineSyncEngine';
import { firebaseSyncStorage } from '#/sync/syncStorage';
import { admissionStores } from './repositories';

export class AdmissionRepositorySyncService {
  /** Moves the guest's records to the account. Needs no network. */
  async migrateGuestToUser(userId: string) {
    const guests = await firebaseSyncStorage.guestsOf(userId);
    await Promise.all(admissionStores.map((store) => store.takeOver(userId, guests)));
  }

  /** Synchronises all kinds of records, even if one fails. Then rejects with the first error. */
  async sync(userId: string) {
    const outcomes = await Promise.allSettled(admissionStores.map((store) => store.synchronise(userId)));
    for (const outcome of outcomes) if (outcome.status === 'rejected') throw outcome.reason;
  }
}
export const admissionRepositorySyncService = new AdmissionRepositorySyncService();

/** Synchronises the planner's records while an account is signed in. */
export class AdmissionFirebaseSyncCoordinator {
  /** Call it whenever an account is reported as signed in. */
  async migrateGuestToUser(userId: string) {
    await admissionRepositorySyncService.migrateGuestToUser(userId);
    await offlineSyncEngine.migrateGuestData(userId);
    await admissionRepositorySyncService.sync(userId);
    await offlineSyncEngine.flush();
  }

  /** Call it whenever the student returns to the app: phones keep it open for days. */
  async retryPendingOperations() {
    const userId = studentAtDevice()?.userId;
    if (userId) {
      // Moves the guest's records now if the device couldn't store them at the sign-in.
      await recordFailure(admissionRepositorySyncService.migrateGuestToUser(userId));
      await admissionRepositorySyncService.sync(userId);
    }
    await offlineSyncEngine.flush();
  }
}
export const admissionFirebaseSyncCoordinator = new AdmissionFirebaseSyncCoordinator();
