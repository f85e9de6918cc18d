import { useEffect } from 'react';
import { telemetryService } from '#/core/telemetryService';
import { useWasRead } from '#/core/useHasLoaded';
import { notificationNativeService } from '#/platform/notificationNativeService';
import { useNotificationStore } from '#/study/inbox/notificationStore';

/** Lets the system ask the student, and keeps the answer. */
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

/** After a visit to the system's settings, where the student may have changed their mind. */
export async function noticePermission() {
  const answer = await notificationNativeService.readPermission();
  if (answer === 'authorized') useNotificationStore.getState().setPermissionStatus(answer);
}

const stores = [useNotificationStore];

/** Lets the system ask a student who has never been asked. */
export function usePermissionPrompt() {
  const wasRead = useWasRead(stores);
  const isNew = useNotificationStore((state) => state.permissionStatus === 'unknown' && !state.permissionExplained);
  const isDue = notificationNativeService.isPresent && wasRead && isNew;
  useEffect(() => {
    if (isDue) void askForPermission();
  }, [isDue]);
}
