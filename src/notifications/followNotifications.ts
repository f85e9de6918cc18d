import { clock } from '#/core/clock';
import { type Incoming, notificationNativeService } from '#/platform/notificationNativeService';
import { navigationRef } from '#/routes/navigationRef';
import { type NotificationItem, useNotificationStore } from '#/study/inbox/notificationStore';
import { notificationService } from './notificationService';
import { openNotificationDestination } from './openNotificationDestination';

/** What was tapped last, until there is a screen to open it on. */
let tapped: NotificationItem | undefined;

/** Files what comes in and takes the student to what they tap. */
export function followNotifications() {
  const { receive } = useNotificationStore.getState();
  const stops = [
    notificationNativeService.subscribe({
      onReceived: (incoming) => {
        const item = itemOf(incoming);
        if (item) receive(item);
      },
      onOpened: (incoming) => {
        const item = itemOf(incoming);
        if (!item) return;
        receive({ ...item, readAt: clock.nowIso() });
        tapped = item;
        openTapped();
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

function openTapped() {
  // Whoever has not been let in yet sees it afterwards.
  if (!tapped || !navigationRef.isReady() || !navigationRef.getRootState()?.routeNames.includes('Main')) return;
  const item = tapped;
  tapped = undefined;
  openNotificationDestination(navigationRef, item);
}
