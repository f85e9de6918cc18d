/** Reloads the app once its next release has been downloaded completely: before that, a reload shows the old one. */
export async function openUpdate(_storePage?: string): Promise<void> {
  const worker = navigator.serviceWorker;
  // Without a service worker, a reload gets the new release from the server.
  if (worker?.controller) {
    const registration = await worker.ready;
    await registration.update();
    const coming = registration.installing;
    if (coming) await new Promise((done) => coming.addEventListener('statechange', done, { once: true }));
    if (!registration.waiting) throw new Error('The next release has not come whole');
  }
  window.location.reload();
}
