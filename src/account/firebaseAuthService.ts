import type { SubjectId } from '#/core/subjects';
import { notConfiguredError } from './firebaseConfig';

export interface AuthSession {
  userId: string;
  email: string | null;
  displayName: string | null;
}

export interface InitialProfile {
  name: string;
  paesYear: number;
  subjects: SubjectId[];
  targetScore: number;
}

export interface AccountDeletionRequirements {
  method: 'password' | 'google' | 'apple' | 'unknown';
  email: string | null;
}

/** The deletion of an account stopped halfway, at this stage. */
export class PartialAccountDeletionError extends Error {
  override name = 'PartialAccountDeletionError';
  constructor(
    readonly stage: 'reauthentication' | 'firestore' | 'authentication',
    cause: unknown,
  ) {
    super('La eliminación de cuenta no pudo completarse.', { cause });
  }
}

const unavailable = async (): Promise<void> => {
  throw notConfiguredError();
};

/** No build has accounts yet: nobody is signed in, and whatever needs an account says so. */
export const firebaseAuthService = {
  signIn: (_email: string, _password: string) => unavailable(),
  createAccount: (_email: string, _password: string, _profile: InitialProfile) => unavailable(),
  signInWithGoogle: () => unavailable(),
  signInWithApple: () => unavailable(),
  sendPasswordReset: (_email: string) => unavailable(),
  signOut: () => unavailable(),
  /** Tells the listener who is signed in, at once and at every change; returns what ends that. */
  subscribe(listener: (session: AuthSession | null) => void): () => void {
    listener(null);
    return () => undefined;
  },
  currentUserId: (): string | null => null,
  getAccountDeletionRequirements: (): AccountDeletionRequirements => ({ method: 'unknown', email: null }),
  deleteAccount: (_password?: string) => unavailable(),
};
