/** Ends this run of the app with all that it remembers, and opens the app again. Nothing that waits for it goes on. */
export function startAnew(): Promise<never> {
  window.location.replace('/');
  return new Promise(() => {});
}
