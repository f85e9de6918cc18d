import { reloadAppAsync } from 'expo';

const PATIENCE_MS = 10_000;

export async function startAnew(): Promise<never> {
  await reloadAppAsync();
  return new Promise((_done, failed) => {
    setTimeout(() => failed(new Error('The app did not start anew')), PATIENCE_MS);
  });
}

/** Only browsers need it, where another tab may have done the wipe that the restart was for. */
export const hasStartedAnew = () => false;

export const openAnew = startAnew;

export const reopen = () => void reloadAppAsync();
