import type { User } from 'firebase/auth';
import type { Query } from 'firebase/firestore/lite';
import { clock } from '#/core/clock';
import type { SubjectId } from '#/core/subjects';
import { withinTime } from '#/core/timeLimit';
import { firebase } from './firebaseConfig';
import { inTransaction } from './transaction';

export interface InitialProfile {
  name: string;
  paesYear: number;
  subjects: SubjectId[];
  targetScore: number;
}

export const providersOf = (user: User) => user.providerData.map(({ providerId }) => providerId);

/**
 * Writes the account's details into the student's document in the cloud. A stored profile stays unless one is given.
 */
export async function ensureInitialProfile(user: User, profile?: InitialProfile) {
  const { lite, database } = await firebase();
  const document = lite.doc(database, 'users', user.uid);
  const now = clock.now();
  const account = {
    id: user.uid,
    userId: user.uid,
    uid: user.uid,
    email: user.email,
    authProviders: providersOf(user),
    updatedAt: lite.serverTimestamp(),
    serverUpdatedAt: lite.serverTimestamp(),
  };
  // Not written at each sign-in: a newer revision would replace a profile that still waits to be sent on another
  // device.
  const details = {
    dataVersion: 1,
    revision: now,
    clientUpdatedAt: new Date(now).toISOString(),
    displayName: profile?.name || user.displayName || '',
    paesYear: profile?.paesYear ?? null,
    subjectIds: profile?.subjects ?? [],
    targetScore: profile?.targetScore ?? null,
    profileCompleted: profile !== undefined,
  };
  await inTransaction(async (transaction) => {
    const stored = await transaction.get(document);
    const isNamed = stored.data()?.profileCompleted === true;
    const kept = user.displayName && !isNamed ? { displayName: user.displayName } : {};
    const created = { createdAt: lite.serverTimestamp(), serverCreatedAt: lite.serverTimestamp() };
    transaction.set(
      document,
      { ...account, ...(stored.exists() && !profile ? kept : details), ...(stored.exists() ? {} : created) },
      { merge: true },
    );
  });
}

export async function removeProfile(user: User) {
  const { lite, database } = await firebase();
  await withinTime(lite.deleteDoc(lite.doc(database, 'users', user.uid)));
}

const UNDER_THE_ACCOUNT = [
  'answers',
  'bookmarks',
  'questionMastery',
  'pushDevices',
  'customCareers',
  'academicProfile',
  'careerPreferences',
  'customWeightings',
  'scoreScenarios',
  'projectionHistory',
  'admissionSettings',
  'admissionCustomCareers',
  'admissionAcademicProfiles',
  'admissionCareerPreferences',
  'admissionWeightingConfigurations',
  'admissionProjectionHistory',
];
const BESIDE_OTHERS = [
  'practiceSessions',
  'examSessions',
  'examResults',
  'studyPlans',
  'achievements',
  'notifications',
];
/** Documents that are deleted in one request. */
const BATCH = 400;

async function placesOf(userId: string) {
  const { lite, database } = await firebase();
  const account = lite.doc(database, 'users', userId);
  const ofStudent = (name: string) => lite.query(lite.collection(database, name), lite.where('userId', '==', userId));
  return {
    account,
    progress: lite.doc(database, 'userProgress', userId),
    underAccount: UNDER_THE_ACCOUNT.map((name) => lite.collection(account, name)),
    reports: ofStudent('questionReports'),
    besideOthers: BESIDE_OTHERS.map(ofStudent),
  };
}

/** Returns whether there was anything to delete. */
async function clear(documents: Query): Promise<boolean> {
  const { lite, database } = await firebase();
  for (let hasFound = false; ; hasFound = true) {
    const { docs } = await withinTime(lite.getDocs(lite.query(documents, lite.limit(BATCH))));
    if (docs.length === 0) return hasFound;
    const batch = lite.writeBatch(database);
    for (const { ref } of docs) batch.delete(ref);
    await withinTime(batch.commit());
    if (docs.length < BATCH) return true;
  }
}

/** Deletes everything that the cloud stores for a student. Can be run again after a failure. */
export async function deleteCloudData(userId: string) {
  const { lite } = await firebase();
  const { account, progress, underAccount, reports, besideOthers } = await placesOf(userId);
  const stored = await withinTime(lite.getDoc(account));
  if (stored.exists() && !stored.data()?.deletionRequestedAt)
    await withinTime(lite.updateDoc(account, { deletionRequestedAt: lite.serverTimestamp() }));
  await Promise.all(underAccount.map(clear));
  await clear(reports);
  await Promise.all(besideOthers.map(clear));
  await withinTime(lite.deleteDoc(progress));
  if (stored.exists()) await withinTime(lite.deleteDoc(account));
}

/** Deletes at once what her other devices have sent since. Returns whether there was anything. */
export async function deleteLateData(userId: string): Promise<boolean> {
  const { lite } = await firebase();
  const { account, progress, underAccount, reports, besideOthers } = await placesOf(userId);
  const remove = async (document: typeof account) => {
    const isThere = (await withinTime(lite.getDoc(document))).exists();
    if (isThere) await withinTime(lite.deleteDoc(document));
    return isThere;
  };
  const lists = [...underAccount, reports, ...besideOthers];
  const found = await Promise.all([...lists.map(clear), remove(account), remove(progress)]);
  return found.includes(true);
}
