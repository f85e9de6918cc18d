import { useEffect } from 'react';
import { AppState } from 'react-native';
import { firebaseAuthService } from '#/account/firebaseAuthService';
import { isFirebaseConfigured } from '#/account/firebaseConfig';
import { startupPerformance } from '#/core/startupPerformance';
import { telemetryService } from '#/core/telemetryService';
import { whenIdle } from '#/platform/whenIdle';
import { followStores } from '#/study-sync/outbox';

const FLUSH_EVERY_MS = 30_000;

/** Keeps device and cloud in step for as long as the app lives. Students never wait for it and never hear of it. */
export function AppBootstrap() {
  useEffect(() => (isFirebaseConfigured() ? followStores() : undefined), []);
  useEffect(() => {
    let stop = () => {};
    const cancel = whenIdle(async () => {
      startupPerformance.mark('deferredBootstrapStarted');
      if (isFirebaseConfigured()) stop = keepInStep();
      startupPerformance.mark('deferredBootstrapCompleted');
    });
    return () => {
      cancel();
      stop();
    };
  }, []);
  return null;
}

const inBackground = (work: () => Promise<unknown>) =>
  void work().catch((error) => telemetryService.recordError(error));

function keepInStep() {
  const synchronise = (userId: string, isArriving: boolean) =>
    inBackground(async () => (await import('./synchronise')).synchronise(userId, isArriving));
  const flush = () => inBackground(async () => (await import('#/sync/offlineSyncEngine')).offlineSyncEngine.flush());

  let present: string | undefined;
  const endListening = firebaseAuthService.subscribe((session) => {
    const isNew = session !== null && session.userId !== present;
    present = session?.userId;
    if (isNew) synchronise(session.userId, true);
  });
  const returns = AppState.addEventListener('change', (state) => {
    if (state === 'active' && present) synchronise(present, false);
  });
  const timer = setInterval(() => {
    if (present) flush();
  }, FLUSH_EVERY_MS);
  return () => {
    endListening();
    returns.remove();
    clearInterval(timer);
  };
}
