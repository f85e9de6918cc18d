import type { User } from 'firebase/auth';
import { AuthCancelledError, getErrorCode } from './authErrors';
import { firebase, ownCloud } from './firebaseConfig';

const DISMISSED = ['auth/popup-closed-by-user', 'auth/cancelled-popup-request', 'auth/user-cancelled'];

/** Signs in with the Google account that the student chooses. With `confirmed`, that user has to sign in again. */
export async function signInByGoogle(confirmed?: User): Promise<User> {
  const { auth, authentication } = await firebase();
  const { GoogleAuthProvider, browserPopupRedirectResolver } = authentication;
  if (ownCloud()) {
    // The local cloud accepts any address as a Google account.
    const email = window.prompt('Cuenta de Google de prueba:', confirmed?.email ?? 'estudiante@gmail.com')?.trim();
    if (!email) throw new AuthCancelledError();
    const credential = GoogleAuthProvider.credential(JSON.stringify({ sub: email, email, name: email.split('@')[0] }));
    const { user } = await (confirmed
      ? authentication.reauthenticateWithCredential(confirmed, credential)
      : authentication.signInWithCredential(auth, credential));
    return user;
  }
  try {
    const { user } = await (confirmed
      ? authentication.reauthenticateWithPopup(confirmed, new GoogleAuthProvider(), browserPopupRedirectResolver)
      : authentication.signInWithPopup(auth, new GoogleAuthProvider(), browserPopupRedirectResolver));
    return user;
  } catch (error) {
    throw DISMISSED.includes(getErrorCode(error) ?? '') ? new AuthCancelledError() : error;
  }
}

/** In browsers, Google asks each time which account to use. */
export const leaveGoogle = async () => undefined;
