import { firebase } from '#/account/firebaseConfig';

/**
 * The lite client, loaded at its first use: without a connection it fails at once, where the full client waits.
 * Fails with "firebase/not-configured" in a build without a Firebase app.
 */
export async function firestore() {
  const { app, lite } = await firebase();
  return { lite, database: lite.getFirestore(app) };
}
