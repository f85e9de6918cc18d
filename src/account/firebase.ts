import { type Auth, browserLocalPersistence, indexedDBLocalPersistence, initializeAuth } from 'firebase/auth';

/**
 * Everything that the app uses of Firebase. Import this file only by `import()`, and Firebase nowhere else: if two
 * files load a library on demand, the bundler adds it to the app's start.
 */
export { initializeApp } from 'firebase/app';
export * as authentication from 'firebase/auth';
export * as lite from 'firebase/firestore/lite';

/** The browser remembers the session for all its tabs. */
export const openAuth = (app: Auth['app']): Auth =>
  initializeAuth(app, { persistence: [indexedDBLocalPersistence, browserLocalPersistence] });
