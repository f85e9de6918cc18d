/**
 * Everything that the app uses of Firebase. Import it only by `import()`, and Firebase nowhere else: what two files
 * load on demand, the bundler puts into the start.
 */
export { getApps, initializeApp } from 'firebase/app';
export * as lite from 'firebase/firestore/lite';
