import { useEffect } from 'react';
import { recordFailure, telemetryService } from '#/core/telemetryService';
import { useWasRead } from '#/core/useHasLoaded';
import { notificationNativeService } from '#/platform/notificationNativeService';
import { useNotificationStore } from '#/study/inbox/notificationStore';

/** Shows the system's question for permission and stores the answer. */
export async function askForPermission() {
  const { setPermissionExplained, setPermissionStatus } = useNotificationStore.getState();
  setPermissionExplained();
  setPermissionStatus(
    await notificationNativeService.requestPermission().catch((error) => {
      telemetryService.recordError(error);
      return 'unavailable' as const;
    }),
  );
}

/** Reads the permission at the start and whenever the student comes back: she may change it in the system's settings. */
export function usePermissionRefresh(isAway: boolean) {
  const wasAnswered = useNotificationStore(
    ({ permissionStatus: status }) => status === 'authorized' || status === 'denied',
  );
  useEffect(() => {
    if (!wasAnswered || isAway) return;
    recordFailure(notificationNativeService.readPermission().then(useNotificationStore.getState().setPermissionStatus));
  }, [wasAnswered, isAway]);
}

const stores = [useNotificationStore];

/** Shows the system's question to a student who has never been asked. */
export function usePermissionPrompt() {
  const wasRead = useWasRead(stores);
  const isNew = useNotificationStore((state) => state.permissionStatus === 'unknown' && !state.permissionExplained);
  const isDue = notificationNativeService.isPresent && wasRead && isNew;
  useEffect(() => {
    if (isDue) void askForPermission();
  }, [isDue]);
}
