/** Lets a browser that has opened the app once open it again without a network. What the first visit needs comes first. */
export function keepOffline() {
  if (__DEV__) return;
  const register = () => {
    // A browser that refuses, as private windows do, goes on without.
    navigator.serviceWorker?.register('/service-worker.js').catch(() => undefined);
  };
  if (document.readyState === 'complete') register();
  else window.addEventListener('load', register, { once: true });
}
