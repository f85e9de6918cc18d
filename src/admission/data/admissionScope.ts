import { knownStudent } from '#/core/saving/storedStudent';
import { firebaseSyncStorage } from '#/sync/syncStorage';

/** The owner of records: each account and each guest of a device has their own. */
export type AdmissionScope = `user:${string}` | `guest:${string}`;

export const admissionUserScope = (userId: string): AdmissionScope => `user:${userId}`;
export const admissionGuestScope = (guestId: string): AdmissionScope => `guest:${guestId}`;

/** Rejects if the device can't tell: what she plans must not become a guest's. */
export async function currentAdmissionScope(): Promise<AdmissionScope> {
  const { student } = await knownStudent();
  return student ? admissionUserScope(student.userId) : admissionGuestScope(await firebaseSyncStorage.getGuestId());
}

/** The account whose records these are; undefined for a guest's. */
export const accountOf = (scope: AdmissionScope) =>
  scope.startsWith('user:') ? scope.slice('user:'.length) : undefined;
