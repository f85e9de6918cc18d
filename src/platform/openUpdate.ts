/** Opens the app anew once all of its next release is on the device: until then a reload would show the last one. */
export async function openUpdate(_storePage?: string): Promise<void> {
  const worker = navigator.serviceWorker;
  // Without one, the browser opens what the host has.
  if (worker?.controller) {
    const registration = await worker.ready;
    await registration.update();
    const coming = registration.installing;
    if (coming) await new Promise((done) => coming.addEventListener('statechange', done, { once: true }));
    if (!registration.waiting) throw new Error('The next release has not come whole');
  }
  window.location.reload();
}
