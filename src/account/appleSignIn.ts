import type { User } from 'firebase/auth';

/** Only Apple's devices can show its dialog. */
export async function signInByApple(_confirmed?: User): Promise<User> {
  throw Object.assign(new Error('Apple Sign-In is not supported'), { code: 'auth/apple-not-supported' });
}
