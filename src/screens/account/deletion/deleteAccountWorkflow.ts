import { deleteAccount } from '#/account/authFacade';
import { wipeDevice } from '#/core/saving/wipe';
import { recordFailure } from '#/core/telemetryService';
import { notificationNativeService } from '#/platform/notificationNativeService';

interface AccountDeletionRequest {
  hasRemoteAccount: boolean;
  password?: string;
}

/** The account is deleted, but what is on this device could not be removed. */
export class LocalDataCleanupError extends Error {
  override name = 'LocalDataCleanupError';
  constructor(cause: unknown) {
    super('La cuenta remota se eliminó, pero la limpieza local quedó incompleta.', { cause });
  }
}

async function clearAllLocalUserData(userId?: string) {
  // If this fails, the reminders of the next student replace them.
  await recordFailure(notificationNativeService.cancelAll());
  try {
    await wipeDevice(userId);
  } catch (cause) {
    throw new LocalDataCleanupError(cause);
  }
}

/** The device is cleared last: if something fails before, nothing on it is lost. */
export const deleteAccountWorkflow = ({ hasRemoteAccount, password }: AccountDeletionRequest) =>
  hasRemoteAccount ? deleteAccount(password, clearAllLocalUserData) : clearAllLocalUserData();
