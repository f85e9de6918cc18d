import {
  AndroidImportance,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  cancelAllScheduledNotificationsAsync,
  clearLastNotificationResponse,
  getLastNotificationResponseAsync,
  getPermissionsAsync,
  IosAuthorizationStatus,
  type Notification,
  type NotificationPermissionsStatus,
  type NotificationResponse,
  requestPermissionsAsync,
  type SchedulableNotificationTriggerInput,
  SchedulableTriggerInputTypes,
  scheduleNotificationAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { Platform } from 'react-native';
import type { Incoming, notificationNativeService as inBrowsers, Reminder } from './notificationNativeService';
import { messageOf } from './sentMessage';

/** Android can't change the sound of a channel later, so reminders have two. The phone's settings show the names. */
async function openChannels() {
  if (Platform.OS !== 'android') return;
  const importance = AndroidImportance.DEFAULT;
  await setNotificationChannelAsync('reminders', { name: 'Recordatorios', importance });
  await setNotificationChannelAsync('silent-reminders', { name: 'Recordatorios sin sonido', importance, sound: null });
  await setNotificationChannelAsync('notices', { name: 'Avisos', importance });
}

function permissionFrom({ granted, ios }: NotificationPermissionsStatus) {
  if (granted || ios?.status === IosAuthorizationStatus.PROVISIONAL) return 'authorized';
  // An iPhone that was set up from a backup may not have asked yet: until then, its settings have no switch for the app.
  return ios?.status === IosAuthorizationStatus.NOT_DETERMINED ? 'unavailable' : 'denied';
}

interface Schedule {
  reminders: readonly Reminder[];
  soundEnabled: boolean;
}

let nextSchedule: Schedule | undefined;
let working: Promise<void> | undefined;

async function applySchedules() {
  try {
    while (nextSchedule) await applySchedule(nextSchedule);
  } finally {
    working = undefined;
  }
}

async function applySchedule({ reminders, soundEnabled }: Schedule) {
  nextSchedule = undefined;
  try {
    await openChannels();
    await cancelAllScheduledNotificationsAsync();
    for (const reminder of reminders) {
      if (nextSchedule) return;
      await schedule(reminder, soundEnabled);
    }
  } catch (error) {
    if (!nextSchedule) throw error;
  }
}

const schedule = (reminder: Reminder, soundEnabled: boolean) =>
  scheduleNotificationAsync({
    identifier: reminder.id,
    content: { title: reminder.title, body: reminder.body, sound: soundEnabled, data: { ...reminder } },
    trigger: { ...triggerOf(reminder), channelId: soundEnabled ? 'reminders' : 'silent-reminders' },
  });

function triggerOf({ fireAt, repeat }: Reminder): SchedulableNotificationTriggerInput {
  const date = new Date(fireAt);
  const time = { hour: date.getHours(), minute: date.getMinutes() };
  if (repeat === 'daily') return { type: SchedulableTriggerInputTypes.DAILY, ...time };
  if (repeat === 'weekly') return { type: SchedulableTriggerInputTypes.WEEKLY, weekday: date.getDay() + 1, ...time }; // Sunday is 1.
  return { type: SchedulableTriggerInputTypes.DATE, date };
}

const isMessage = ({ request }: Notification) => (request.trigger as { type?: string } | null)?.type === 'push';

const incomingOf = (notification: Notification): Incoming =>
  isMessage(notification) ? { message: messageOf(notification) } : { reminder: notification.request.content.data };

export const notificationNativeService: typeof inBrowsers = {
  isPresent: true,
  requestPermission: async () => {
    await openChannels(); // Some Android phones ask only if the app has channels.
    return permissionFrom(await requestPermissionsAsync());
  },
  readPermission: async () => permissionFrom(await getPermissionsAsync()),

  syncSchedules: (reminders, { soundEnabled = true } = {}) => {
    nextSchedule = { reminders, soundEnabled };
    working ??= applySchedules();
    return working;
  },
  cancelAll: () => notificationNativeService.syncSchedules([]),

  subscribe: ({ onReceived, onOpened }) => {
    // Called only while the student uses the app: a message then appears in the app's inbox, not as a notification.
    setNotificationHandler({
      handleNotification: async (notification) => {
        const isShown = !isMessage(notification);
        return { shouldShowBanner: isShown, shouldShowList: isShown, shouldPlaySound: isShown, shouldSetBadge: false };
      },
    });
    let last: string | undefined;
    const open = ({ notification }: NotificationResponse) => {
      const tapped = `${notification.request.identifier} ${notification.date}`;
      if (tapped === last) return; // The tap that opened the app may be reported twice.
      last = tapped;
      clearLastNotificationResponse(); // Otherwise a restart would open it again.
      onOpened(incomingOf(notification));
    };
    const listeners = [
      addNotificationReceivedListener((notification) => onReceived(incomingOf(notification))),
      addNotificationResponseReceivedListener(open),
    ];
    getLastNotificationResponseAsync().then(
      (opening) => opening && open(opening),
      () => undefined, // If the phone can't tell what opened the app, nothing more is opened.
    );
    return () => {
      for (const listener of listeners) listener.remove();
    };
  },
};
