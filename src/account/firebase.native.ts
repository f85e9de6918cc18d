import * as authentication from 'firebase/auth';
import { appStorage } from '#/platform/appStorage';

export { initializeApp } from 'firebase/app';
export * as lite from 'firebase/firestore/lite';
export { authentication };

/** This function is missing in the library's types, since only phones have it. */
const { getReactNativePersistence } = authentication as unknown as {
  getReactNativePersistence: (storage: typeof appStorage) => authentication.Persistence;
};

export const openAuth = (app: authentication.Auth['app']): authentication.Auth =>
  authentication.initializeAuth(app, { persistence: getReactNativePersistence(appStorage) });
