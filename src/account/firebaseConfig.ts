import { nativeConfig } from '#/platform/nativeConfig';

export const isFirebaseConfigured = () => Boolean(nativeConfig.firebase?.apiKey);

export const notConfiguredError = () =>
  Object.assign(new Error('Firebase no está configurado para este entorno.'), { code: 'firebase/not-configured' });

export function assertFirebaseConfigured() {
  if (!isFirebaseConfigured()) throw notConfiguredError();
}

/** The one Firebase app. Its library comes with the first use, never on the way to the first screen. */
export async function firebaseApp() {
  assertFirebaseConfigured();
  const { getApps, initializeApp } = await import('firebase/app');
  return getApps()[0] ?? initializeApp(nativeConfig.firebase ?? {});
}
