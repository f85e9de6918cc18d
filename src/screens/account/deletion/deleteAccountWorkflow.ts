import { currentUserId, deleteAccount } from '#/account/authFacade';
import { wipeDevice } from '#/core/wipe';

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

const steps = { deleteRemoteAccount: deleteAccount, clearLocalData: wipeDevice };

/** First what the cloud holds: a failure there leaves the device as it is. */
export async function deleteAccountWorkflow(
  { hasRemoteAccount, password }: AccountDeletionRequest,
  { deleteRemoteAccount, clearLocalData } = steps,
) {
  const userId = (hasRemoteAccount && currentUserId()) || undefined;
  if (hasRemoteAccount) await deleteRemoteAccount(password);
  try {
    await clearLocalData(userId);
  } catch (cause) {
    throw new LocalDataCleanupError(cause);
  }
}
