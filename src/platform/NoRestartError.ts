/** The app didn't start anew, though it was told to. Only the student can end it now. */
export class NoRestartError extends Error {
  override name = 'NoRestartError';
}
