import { deleteAccount } from '#/account/authFacade';
import { recordFailure } from '#/core/telemetryService';
import { wipeDevice } from '#/core/wipe';
import { notificationNativeService } from '#/platform/notificationNativeService';

interface AccountDeletionRequest {
  hasRemoteAccount: boolean;
  password?: string;
}

/** Nothing is left of the student elsewhere; what is on the device could not be removed. */
export class LocalDataCleanupError extends Error {
  override name = 'LocalDataCleanupError';
  constructor(cause: unknown) {
    super('La cuenta remota se eliminó, pero la limpieza local quedó incompleta.', { cause });
  }
}

async function clearAllLocalUserData(userId?: string) {
  // Those that the phone keeps are replaced at the latest when the next student is reminded.
  await recordFailure(notificationNativeService.cancelAll());
  try {
    await wipeDevice(userId);
  } catch (cause) {
    throw new LocalDataCleanupError(cause);
  }
}

/** The device comes last: a failure before leaves it as it is. */
export const deleteAccountWorkflow = ({ hasRemoteAccount, password }: AccountDeletionRequest) =>
  hasRemoteAccount ? deleteAccount(password, clearAllLocalUserData) : clearAllLocalUserData();
