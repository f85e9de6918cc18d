import { nativeConfig } from '#/platform/nativeConfig';

export const isFirebaseConfigured = () => Boolean(nativeConfig.firebase?.apiKey);

export const notConfiguredError = () =>
  Object.assign(new Error('Firebase no está configurado para este entorno.'), { code: 'firebase/not-configured' });

export function assertFirebaseConfigured() {
  if (!isFirebaseConfigured()) throw notConfiguredError();
}

/** Where a cloud of our own answers in place of Google's; '/' is the address that the app was opened from. */
export function ownCloud(): URL | undefined {
  const { cloudAddress } = nativeConfig;
  if (!cloudAddress) return undefined;
  return new URL(cloudAddress === '/' ? window.location.origin : cloudAddress);
}

let opening: ReturnType<typeof open> | undefined;

/** The one Firebase app with its libraries, which come with the first use. */
export async function firebase() {
  assertFirebaseConfigured();
  opening ??= open().catch((error) => {
    opening = undefined; // Its files could not be fetched: the next use asks again.
    throw error;
  });
  return opening;
}

async function open() {
  const { initializeApp, openAuth, authentication, lite } = await import('./firebase');
  lite.setLogLevel('silent'); // What fails is told to whoever asked.
  const app = initializeApp(nativeConfig.firebase ?? {});
  const auth = openAuth(app);
  const own = ownCloud();
  if (own) authentication.connectAuthEmulator(auth, own.origin, { disableWarnings: true });
  const database = own
    ? lite.initializeFirestore(app, { host: own.host, ssl: own.protocol === 'https:' })
    : lite.getFirestore(app);
  return { auth, authentication, lite, database };
}
