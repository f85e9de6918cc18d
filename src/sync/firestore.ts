import { firebase } from '#/account/firebaseConfig';

/**
 * The lite client, loaded at its first use: without a connection it fails at once, where the full client waits. When
 * nothing answers it waits for ever: give every call a time limit.
 * Fails with "firebase/not-configured" in a build without a Firebase app.
 */
export async function firestore() {
  const { lite, database } = await firebase();
  return { lite, database };
}
