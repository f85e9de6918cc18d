import type { Notification } from 'expo-notifications';

/**
 * The message in one form for all phones. Android gives it as it was sent, but only its data if the system has already
 * shown it. iPhones give the texts under `aps`.
 */
export function messageOf({ request: { identifier, content, trigger } }: Notification): unknown {
  const push = trigger as { remoteMessage?: object; payload?: Record<string, unknown> } | null;
  if (push?.remoteMessage) return withoutDataString(push.remoteMessage);
  const { aps, ...data } = push?.payload ?? content.data ?? {};
  const { alert } = (aps ?? {}) as { alert?: unknown };
  return { messageId: data.notificationId ?? identifier, notification: alert, data };
}

/** Removes `dataString`, a copy of the data that the library adds. */
export function withoutDataString({ data, ...message }: { data?: Record<string, unknown> }): unknown {
  const { dataString, ...sent } = data ?? {};
  return { ...message, data: sent };
}
