import type { User } from 'firebase/auth';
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

/** Deletes everything that the cloud stores for a student. Can be run again after a failure. */
export async function deleteCloudData(userId: string) {
  const { lite, database } = await firebase();
  const account = lite.doc(database, 'users', userId);
  const stored = await withinTime(lite.getDoc(account));
  if (stored.exists() && !stored.data()?.deletionRequestedAt)
    await withinTime(lite.updateDoc(account, { deletionRequestedAt: lite.serverTimestamp() }));

  const clear = async (documents: ReturnType<typeof lite.query>) => {
    for (;;) {
      const { docs } = await withinTime(lite.getDocs(lite.query(documents, lite.limit(BATCH))));
      if (docs.length === 0) return;
      const batch = lite.writeBatch(database);
      for (const { ref } of docs) batch.delete(ref);
      await withinTime(batch.commit());
      if (docs.length < BATCH) return;
    }
  };
  const ofStudent = (name: string) => lite.query(lite.collection(database, name), lite.where('userId', '==', userId));
  await Promise.all(UNDER_THE_ACCOUNT.map((name) => clear(lite.collection(account, name))));
  await clear(ofStudent('questionReports'));
  await Promise.all(BESIDE_OTHERS.map((name) => clear(ofStudent(name))));
  await withinTime(lite.deleteDoc(lite.doc(database, 'userProgress', userId)));
  if (stored.exists()) await withinTime(lite.deleteDoc(account));
}
