import { clock } from '#/core/clock';
import { recordFailure } from '#/core/telemetryService';
import { type Incoming, notificationNativeService } from '#/platform/notificationNativeService';
import { navigationRef } from '#/routes/navigationRef';
import type { NotificationItem } from '#/study/inbox/notificationStore';
import { fileNotice } from './fileNotice';
import { notificationService } from './notificationService';
import { openNotificationDestination } from './openNotificationDestination';

/** What was tapped last, until there is a screen to open it on. */
let tapped: NotificationItem | undefined;

/** Files what comes in and takes the student to what they tap. */
export function followNotifications() {
  const stops = [
    notificationNativeService.subscribe({
      onReceived: (incoming) => {
        const item = itemOf(incoming);
        if (item) recordFailure(fileNotice(item));
      },
      onOpened: (incoming) => {
        const item = itemOf(incoming);
        if (item) recordFailure(openNotice(item));
      },
    }),
    navigationRef.addListener('ready', openTapped),
    navigationRef.addListener('state', openTapped),
  ];
  return () => {
    for (const stop of stops) stop();
  };
}

const itemOf = (incoming: Incoming) =>
  'message' in incoming
    ? notificationService.parseRemoteMessage(incoming.message, clock.now())
    : notificationService.parseReminder(incoming.reminder, clock.now());

async function openNotice(item: NotificationItem) {
  if (!(await fileNotice({ ...item, readAt: clock.nowIso() }))) return;
  tapped = item;
  openTapped();
}

function openTapped() {
  // Whoever has not been let in yet sees it afterwards.
  if (!tapped || !navigationRef.isReady() || !navigationRef.getRootState()?.routeNames.includes('Main')) return;
  const item = tapped;
  tapped = undefined;
  openNotificationDestination(navigationRef, item);
}
