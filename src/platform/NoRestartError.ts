/** The app was told to restart, but didn't. Only the student can end it now. */
export class NoRestartError extends Error {
  override name = 'NoRestartError';
}
