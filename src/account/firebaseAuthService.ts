import type { User } from 'firebase/auth';
import {
  changeStudent,
  onStudentChange,
  type Student,
  studentAtDevice,
  updateStudent,
  whenStudentIsKnown,
} from '#/core/saving/student';
import { storageKeys } from '#/core/storageKeys';
import { recordFailure, telemetryService } from '#/core/telemetryService';
import { withinTime } from '#/core/timeLimit';
import { appStorage } from '#/platform/appStorage';
import { whenIdle } from '#/platform/whenIdle';
import { deleteCloudData, ensureInitialProfile, type InitialProfile, providersOf } from './accountDocument';
import { signInByApple } from './appleSignIn';
import { getErrorCode } from './authErrors';
import { whileAccessChanges, whileNothingIsSent } from './cloudWork';
import { assertFirebaseConfigured, firebase, isFirebaseConfigured } from './firebaseConfig';
import { leaveGoogle, signInByGoogle } from './googleSignIn';

export type { InitialProfile };
export type AuthSession = Pick<Student, 'userId' | 'email' | 'displayName'>;

export interface AccountDeletionRequirements {
  method: 'password' | 'google' | 'apple' | 'unknown';
  email: string | null;
}

type DeletionStage = 'reauthentication' | 'firestore' | 'authentication';

/** The deletion of an account stopped halfway, at this stage. */
export class PartialAccountDeletionError extends Error {
  override name = 'PartialAccountDeletionError';
  constructor(
    readonly stage: DeletionStage,
    cause: unknown,
  ) {
    super('La eliminación de cuenta no pudo completarse.', { cause });
  }
}

const METHODS = { password: 'password', 'google.com': 'google', 'apple.com': 'apple' } as const;
const failure = (message: string, code?: string) => Object.assign(new Error(message), code ? { code } : undefined);

/** Signing out must not depend on a network that doesn't answer. */
const FAREWELL_MS = 2_000;
const farewells = new Set<() => Promise<unknown>>();
const preparations = new Set<(userId: string) => Promise<unknown>>();

const studentOf = (user: User | null): Student | null =>
  user && { userId: user.uid, email: user.email, displayName: user.displayName, providers: providersOf(user) };

/**
 * Who is signed in is known from the device, at once and without a network; Firebase comes later and corrects it. A
 * session is reported once the stores hold that student's data.
 */
export const firebaseAuthService = {
  signIn: (email: string, password: string) =>
    enter(async () => {
      const { auth, authentication } = await firebase();
      return (await authentication.signInWithEmailAndPassword(auth, email.trim(), password)).user;
    }),

  signInWithGoogle: () => enter(signInByGoogle),
  signInWithApple: () => enter(signInByApple),

  async createAccount(email: string, password: string, profile: InitialProfile) {
    assertFirebaseConfigured();
    const name = profile.name.trim();
    await whileAccessChanges(async () => {
      const { auth, authentication } = await firebase();
      const { user } = await authentication.createUserWithEmailAndPassword(auth, email.trim(), password);
      try {
        await authentication.updateProfile(user, { displayName: name });
        await ensureInitialProfile(user, { ...profile, name });
        await changeStudent(studentOf(user));
      } catch (error) {
        // Half an account would keep the student from registering again.
        await authentication.deleteUser(user).catch(() => authentication.signOut(auth));
        throw error;
      }
    });
  },

  async sendPasswordReset(email: string) {
    assertFirebaseConfigured();
    const { auth, authentication } = await firebase();
    await authentication.sendPasswordResetEmail(auth, email.trim());
  },

  /** At once, whatever the network does: Firebase, which may take half a minute to open a session, ends it later. */
  async signOut() {
    assertFirebaseConfigured();
    await whileAccessChanges(async () => {
      const student = studentAtDevice();
      if (!student) return;
      const isGoogles = student.providers?.includes('google.com');
      const works = [...farewells, ...(isGoogles ? [leaveGoogle] : [])];
      await withinTime(Promise.allSettled(works.map((work) => work())), FAREWELL_MS).catch(() => undefined);
      await appStorage.setItem(storageKeys.endedSession, student.userId);
      await changeStudent(null); // The app opens anew, and ends the session there.
    });
  },

  /** What has to be done in the student's name before they sign out; it gets a few seconds. */
  beforeSignOut(work: () => Promise<unknown>) {
    farewells.add(work);
    return () => {
      farewells.delete(work);
    };
  },

  /** Tells the listener who is signed in, as soon as that is known and at every change; returns what ends that. */
  subscribe(listener: (session: AuthSession | null) => void): () => void {
    if (!isFirebaseConfigured()) {
      listener(null);
      return () => undefined;
    }
    followFirebase();
    let isHeard = true;
    void whenStudentIsKnown().then(() => {
      if (isHeard) listener(studentAtDevice());
    });
    const endListening = onStudentChange(listener);
    return () => {
      isHeard = false;
      endListening();
    };
  },

  currentUserId: (): string | null => (isFirebaseConfigured() ? (studentAtDevice()?.userId ?? null) : null),

  /** The same once Firebase has said so too: what the cloud is asked or told is asked or told in this student's name. */
  async confirmedUserId(): Promise<string | null> {
    if (!firebaseAuthService.currentUserId()) return null;
    const { auth } = await firebase();
    await withinTime(auth.authStateReady());
    const userId = firebaseAuthService.currentUserId();
    return auth.currentUser?.uid === userId ? userId : null;
  },

  /** An account that was deleted on another device ends here too, before more is written in its name. */
  async confirmAccount() {
    const { auth } = await firebase();
    await withinTime(auth.authStateReady().then(() => auth.currentUser?.reload()));
  },

  /** What has to be known on the device before anything of the account is deleted: the deletion may break off halfway. */
  beforeDeletion(work: (userId: string) => Promise<unknown>) {
    preparations.add(work);
    return () => {
      preparations.delete(work);
    };
  },

  async setDisplayName(displayName: string) {
    const { auth, authentication } = await firebase();
    await withinTime(auth.authStateReady());
    const user = auth.currentUser;
    if (!user) throw failure('No hay una cuenta activa.');
    if (user.displayName !== displayName) await withinTime(authentication.updateProfile(user, { displayName }));
    await whileAccessChanges(() => updateStudent(studentOf(user)));
  },

  getAccountDeletionRequirements(): AccountDeletionRequirements {
    const student = isFirebaseConfigured() ? studentAtDevice() : null;
    const known = Object.keys(METHODS).find((id) => student?.providers?.includes(id)) as
      | keyof typeof METHODS
      | undefined;
    return { method: known ? METHODS[known] : 'unknown', email: student?.email ?? null };
  },

  /**
   * Removes the account and all that the cloud holds of it; `leave` is what the device does then. Nothing is sent
   * meanwhile, which would bring some of it back.
   */
  async deleteAccount(password?: string, leave: (userId: string) => Promise<void> = () => changeStudent(null)) {
    assertFirebaseConfigured();
    // In this order: a synchronisation that is under way in another tab may have to change the account's name first.
    await whileNothingIsSent(() =>
      whileAccessChanges(async () => {
        const { auth, authentication } = await firebase();
        await auth.authStateReady();
        const user = auth.currentUser;
        if (!user) throw failure('No hay una cuenta activa.');
        await atStage('reauthentication', () => confirm(user, password));
        await atStage('firestore', async () => {
          await Promise.all([...preparations].map((prepare) => prepare(user.uid)));
          await deleteCloudData(user.uid);
        });
        await atStage('authentication', () =>
          authentication.deleteUser(user).catch(async (error) => {
            if (!(await isGone(user))) throw error;
          }),
        );
        await leave(user.uid);
      }),
    );
  },
};

/** The answer to a deletion can get lost after the account was deleted. */
const isGone = (user: User) =>
  user.reload().then(
    () => false,
    (error) => ['auth/user-token-expired', 'auth/user-not-found'].includes(getErrorCode(error) ?? ''),
  );

async function atStage(stage: DeletionStage, work: () => Promise<unknown>) {
  try {
    await work();
  } catch (error) {
    throw new PartialAccountDeletionError(stage, error);
  }
}

async function confirm(user: User, password?: string) {
  const { authentication } = await firebase();
  const { method } = firebaseAuthService.getAccountDeletionRequirements();
  if (method === 'google') return signInByGoogle(user);
  if (method === 'apple') return signInByApple(user);
  if (method === 'unknown') throw failure('Unsupported reauthentication provider', 'auth/provider-not-supported');
  if (!user.email || !password) throw failure('Password required', 'auth/password-required');
  const credential = authentication.EmailAuthProvider.credential(user.email, password);
  return authentication.reauthenticateWithCredential(user, credential);
}

async function enter(signIn: () => Promise<User>) {
  assertFirebaseConfigured();
  await whileAccessChanges(async () => {
    const user = await signIn();
    // The student need not wait for it: the profile reaches the cloud later, too.
    recordFailure(ensureInitialProfile(user));
    try {
      await appStorage.removeItem(storageKeys.endedSession);
      await changeStudent(studentOf(user));
    } catch (error) {
      const { auth, authentication } = await firebase();
      await authentication.signOut(auth); // Or the next start would sign in by itself.
      throw error;
    }
  });
}

let isFollowed = false;

/** After the first screen: a session that has ended elsewhere ends here too. */
function followFirebase() {
  if (isFollowed) return;
  isFollowed = true;
  whenIdle(async () => {
    try {
      const { auth, authentication } = await firebase();
      authentication.onAuthStateChanged(auth, () => {
        recordFailure(correct(auth));
      });
    } catch (error) {
      isFollowed = false;
      telemetryService.recordError(error);
    }
  });
}

/** What another tab has just done reaches this one's Firebase within a second. */
const OTHER_TABS_MS = 2_000;

const correct = (auth: { currentUser: User | null }) =>
  whileAccessChanges(async () => {
    const ended = await appStorage.getItem(storageKeys.endedSession);
    if (ended !== null && auth.currentUser?.uid === ended) await endSession();
    const isWrong = () => (auth.currentUser?.uid ?? null) !== firebaseAuthService.currentUserId();
    if (isWrong()) await new Promise((done) => setTimeout(done, OTHER_TABS_MS));
    if (isWrong()) await changeStudent(studentOf(auth.currentUser));
  });

async function endSession() {
  const { auth, authentication } = await firebase();
  await authentication.signOut(auth);
  await appStorage.removeItem(storageKeys.endedSession);
}
