import { type Auth, browserLocalPersistence, indexedDBLocalPersistence, initializeAuth } from 'firebase/auth';

/**
 * Everything that the app uses of Firebase. Import it only by `import()`, and Firebase nowhere else: what two files
 * load on demand, the bundler puts into the start.
 */
export { initializeApp } from 'firebase/app';
export * as authentication from 'firebase/auth';
export * as lite from 'firebase/firestore/lite';

/** The session is kept in the browser, for all its tabs. */
export const openAuth = (app: Auth['app']): Auth =>
  initializeAuth(app, { persistence: [indexedDBLocalPersistence, browserLocalPersistence] });
