import { firebase } from '#/account/firebaseConfig';

/**
 * Firestore's lite client, loaded at the first call. Without a network it fails immediately, while the full client
 * waits. But if the server doesn't answer, it waits for ever: wrap every call in `withinTime`. Rejects with
 * "firebase/not-configured" in a build without Firebase.
 */
export async function firestore() {
  const { lite, database } = await firebase();
  return { lite, database };
}
