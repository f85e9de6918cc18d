import { extname } from 'node:path';

/** What a host of the web app has to answer with. `npm start` does, and `npm run build` writes it down for Firebase. */

const PAGES = '!**/*.*';
/** Their names change with their content. */
const NAMED_BY_CONTENT = ['/_expo/static/', '/assets/'];

/** Google's sign-in opens a window of its own, and the rest of Firebase is only asked for data. */
const policy = {
  'default-src': "'self'",
  'script-src': "'self' https://apis.google.com",
  'style-src': "'self' 'unsafe-inline'",
  'img-src': "'self' data: blob:",
  'font-src': "'self' data:",
  'connect-src': "'self' data: blob: https://*.googleapis.com",
  'frame-src': 'https://*.firebaseapp.com https://accounts.google.com',
  'object-src': "'none'",
  'base-uri': "'none'",
  'form-action': "'self'",
  'frame-ancestors': "'none'",
};

const always = {
  'Content-Security-Policy': Object.entries(policy)
    .map((rule) => rule.join(' '))
    .join('; '),
  'Cross-Origin-Opener-Policy': 'same-origin-allow-popups',
  'Referrer-Policy': 'strict-origin-when-cross-origin',
  'X-Content-Type-Options': 'nosniff',
  'Cache-Control': 'no-cache',
};
/** For pages: Safari keeps one that was left, with all that it was doing, unless it may not store it. */
const never = { 'Cache-Control': 'no-store' };
const forever = { 'Cache-Control': 'public, max-age=31536000, immutable' };

export const headersOf = (path) => ({
  ...always,
  ...(!extname(path) && never),
  ...(NAMED_BY_CONTENT.some((folder) => path.startsWith(folder)) && forever),
});

const listed = (headers) => Object.entries(headers).map(([key, value]) => ({ key, value }));

/** For `firebase deploy --only hosting` beside the built folder. */
export const firebaseHosting = {
  hosting: {
    public: 'web',
    ignore: [], // Some of the app's pictures lie in a folder called node_modules.
    rewrites: [{ source: PAGES, destination: '/index.html' }],
    headers: [
      { source: '**', headers: listed(always) },
      { source: PAGES, headers: listed(never) },
      { source: '/.well-known/**', headers: listed({ 'Content-Type': 'application/json' }) },
      ...NAMED_BY_CONTENT.map((folder) => ({ source: `${folder}**`, headers: listed(forever) })),
    ],
  },
};
