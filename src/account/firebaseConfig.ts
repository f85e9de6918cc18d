import { nativeConfig } from '#/platform/nativeConfig';

export const isFirebaseConfigured = () => Boolean(nativeConfig.firebase?.apiKey);

export const notConfiguredError = () =>
  Object.assign(new Error('Firebase no está configurado para este entorno.'), { code: 'firebase/not-configured' });

export function assertFirebaseConfigured() {
  if (!isFirebaseConfigured()) throw notConfiguredError();
}

/** The one Firebase app with its libraries, which come with the first use. */
export async function firebase() {
  assertFirebaseConfigured();
  const { getApps, initializeApp, ...libraries } = await import('./firebase');
  return { app: getApps()[0] ?? initializeApp(nativeConfig.firebase ?? {}), ...libraries };
}
