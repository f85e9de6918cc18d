import * as authentication from 'firebase/auth';
import { appStorage } from '#/platform/appStorage';

export { initializeApp } from 'firebase/app';
export * as lite from 'firebase/firestore/lite';
export { authentication };

/** The library's types leave out what only phones have. */
const { getReactNativePersistence } = authentication as unknown as {
  getReactNativePersistence: (storage: typeof appStorage) => authentication.Persistence;
};

export const openAuth = (app: authentication.Auth['app']): authentication.Auth =>
  authentication.initializeAuth(app, { persistence: getReactNativePersistence(appStorage) });
