import { extname } from 'node:path';

/** What a host of the web app has to answer with. `npm start` does, and `npm run build` writes it down for Firebase. */

const PAGES = '!**/*.*';
/** Firebase's own pages, which open and frame each other. */
const ALL_BUT_FIREBASE = '!/__/**';

/** Their names change with their content. */
const isNamedByContent = (path) => /^\/(_expo\/static|assets)\//.test(path);

/** Google's sign-in opens a window of its own, on the project's `authDomain`; the rest of Firebase is only asked for data. */
const policyFor = (authDomain = '*.firebaseapp.com') => ({
  'default-src': "'self'",
  'script-src': "'self' https://apis.google.com",
  'style-src': "'self' 'unsafe-inline'",
  'img-src': "'self' data: blob:",
  'font-src': "'self' data:",
  'connect-src': "'self' data: blob: https://*.googleapis.com",
  'frame-src': `https://${authDomain} https://accounts.google.com`,
  'object-src': "'none'",
  'base-uri': "'none'",
  'form-action': "'self'",
  'frame-ancestors': "'none'",
});

const always = (authDomain) => ({
  'Content-Security-Policy': Object.entries(policyFor(authDomain))
    .map((rule) => rule.join(' '))
    .join('; '),
  'Cross-Origin-Opener-Policy': 'same-origin-allow-popups',
  'Referrer-Policy': 'strict-origin-when-cross-origin',
  'X-Content-Type-Options': 'nosniff',
  'Cache-Control': 'no-cache',
});
/** For pages: Safari keeps one that was left, with all that it was doing, unless it may not store it. */
const never = { 'Cache-Control': 'no-store' };
const forever = { 'Cache-Control': 'public, max-age=31536000, immutable' };

export const headersOf = (path, authDomain) => ({
  ...always(authDomain),
  ...(!extname(path) && never),
  ...(isNamedByContent(path) && forever),
});

const listed = (headers) => Object.entries(headers).map(([key, value]) => ({ key, value }));

/** For `firebase deploy --only hosting` beside the built folder, which holds these files. */
export const firebaseHosting = (files, authDomain) => ({
  hosting: {
    public: 'web',
    ignore: [], // Some of the app's pictures lie in a folder called node_modules.
    rewrites: [{ source: PAGES, destination: '/index.html' }],
    headers: [
      { source: ALL_BUT_FIREBASE, headers: listed(always(authDomain)) },
      { source: PAGES, headers: listed(never) },
      { source: '/.well-known/**', headers: listed({ 'Content-Type': 'application/json' }) },
      // One by one: what a folder is told, Firebase also tells of a file that isn't there.
      ...files.filter(isNamedByContent).map((file) => ({ source: file, headers: listed(forever) })),
    ],
  },
});
