// The build fills in the list of what the app consists of.
const files = __FILES__;
/** A connection that takes longer than this counts as none. */
const PATIENCE_MS = 3000;
const version = `quillora-${files
  .join()
  .split('')
  .reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 7)}`;

self.addEventListener('install', (event) => {
  event.waitUntil(caches.open(version).then((cache) => cache.addAll(files)));
});

self.addEventListener('activate', (event) => {
  const outdated = async () => {
    for (const name of await caches.keys())
      if (name.startsWith('quillora-') && name !== version) await caches.delete(name);
    await self.clients.claim();
  };
  event.waitUntil(outdated());
});

self.addEventListener('fetch', (event) => {
  const { request } = event;
  if (request.method !== 'GET' || new URL(request.url).origin !== location.origin) return;
  const kept = caches.match(request.mode === 'navigate' ? '/' : request);
  if (request.mode !== 'navigate') event.respondWith(kept.then((answer) => answer ?? fetch(request)));
  else
    event.respondWith(
      fetch(request, { signal: AbortSignal.timeout(PATIENCE_MS) }).catch(async () => (await kept) ?? Response.error()),
    );
});
