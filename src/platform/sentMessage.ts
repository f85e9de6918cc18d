import type { Notification } from 'expo-notifications';

/**
 * An Android phone tells the message as it was sent, of one that it has shown by itself only the data; an iPhone puts
 * its texts under a key of Apple's.
 */
export function messageOf({ request: { identifier, content, trigger } }: Notification): unknown {
  const push = trigger as { remoteMessage?: object; payload?: Record<string, unknown> } | null;
  if (push?.remoteMessage) return asSent(push.remoteMessage);
  const { aps, ...data } = push?.payload ?? content.data ?? {};
  const { alert } = (aps ?? {}) as { alert?: unknown };
  return { messageId: data.notificationId ?? identifier, notification: alert, data };
}

/** Without the copy of its text that the library adds. */
export function asSent({ data, ...message }: { data?: Record<string, unknown> }): unknown {
  const { dataString, ...sent } = data ?? {};
  return { ...message, data: sent };
}
