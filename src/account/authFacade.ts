import { type AuthSession, firebaseAuthService, type InitialProfile } from './firebaseAuthService';

export { PartialAccountDeletionError } from './accountDeletion';
export { useGoogleIsLoading } from './googleSignIn';

/** For screens. Pass the errors of these functions to `translateAuthError`. */
export const signInWithEmail = (email: string, password: string) => firebaseAuthService.signIn(email, password);
export const createAccount = (email: string, password: string, profile: InitialProfile) =>
  firebaseAuthService.createAccount(email, password, profile);
export const signInWithGoogle = () => firebaseAuthService.signInWithGoogle();
export const signInWithApple = () => firebaseAuthService.signInWithApple();
export const sendPasswordReset = (email: string) => firebaseAuthService.sendPasswordReset(email);
export const signOut = () => firebaseAuthService.signOut();
export const deleteAccount = firebaseAuthService.deleteAccount;
export const getAccountDeletionRequirements = () => firebaseAuthService.getAccountDeletionRequirements();
export const subscribeToAuthState = (listener: (session: AuthSession | null) => void) =>
  firebaseAuthService.subscribe(listener);
export const currentUserId = () => firebaseAuthService.currentUserId();
