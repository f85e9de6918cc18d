import type { Notification } from 'expo-notifications';

/** An Android phone tells the message as it was sent; an iPhone puts its texts under a key of Apple's. */
export function messageOf({ request: { identifier, trigger } }: Notification): unknown {
  const push = trigger as { remoteMessage?: object; payload?: Record<string, unknown> } | null;
  if (push?.remoteMessage) return asSent(push.remoteMessage);
  const { aps, ...data } = push?.payload ?? {};
  const { alert } = (aps ?? {}) as { alert?: unknown };
  return { messageId: data.notificationId ?? identifier, notification: alert, data };
}

/** Without the copy of its text that the library adds. */
export function asSent({ data, ...message }: { data?: Record<string, unknown> }): unknown {
  const { dataString, ...sent } = data ?? {};
  return { ...message, data: sent };
}
