import type { User } from 'firebase/auth';
import { AuthCancelledError, getErrorCode } from './authErrors';
import { firebase } from './firebaseConfig';

/** Signs in with the student's Apple account, or confirms that the given student is still there. */
export async function signInByApple(confirmed?: User): Promise<User> {
  const { AppleAuthenticationScope, isAvailableAsync, signInAsync } = await import('expo-apple-authentication');
  if (!(await isAvailableAsync()))
    throw Object.assign(new Error('Apple Sign-In is not supported'), { code: 'auth/apple-not-supported' });
  const scopes = [AppleAuthenticationScope.EMAIL, ...(confirmed ? [] : [AppleAuthenticationScope.FULL_NAME])];
  const { identityToken, fullName } = await signInAsync({ requestedScopes: scopes }).catch((error) => {
    const code = getErrorCode(error) ?? '';
    throw code === 'ERR_REQUEST_CANCELED' || code.endsWith('1001') ? new AuthCancelledError() : error;
  });
  if (!identityToken)
    throw Object.assign(new Error('Missing Apple identity token'), { code: 'auth/apple-token-missing' });
  const { auth, authentication } = await firebase();
  const credential = new authentication.OAuthProvider('apple.com').credential({ idToken: identityToken });
  if (confirmed) return (await authentication.reauthenticateWithCredential(confirmed, credential)).user;
  const { user } = await authentication.signInWithCredential(auth, credential);
  const displayName = [fullName?.givenName, fullName?.familyName].filter(Boolean).join(' ').trim();
  if (displayName && !user.displayName)
    await authentication.updateProfile(user, { displayName }).catch(() => undefined); // The student can write it later.
  return user;
}
