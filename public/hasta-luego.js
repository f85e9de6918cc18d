// Opens the app as soon as its host can be reached. Until then the page stays, instead of the browser's own about errors.
const PAUSE_MS = 1_000;

async function open() {
  const { ok } = await fetch('/manifest.json', { cache: 'no-store' }).catch(() => ({ ok: false }));
  if (ok) location.replace('/');
  else setTimeout(open, PAUSE_MS);
}
addEventListener('pageshow', open); // Also when the browser brings the page back as it was left.
