/** 'unavailable' if the student can't answer here, or hasn't been asked on this phone. */
export type PermissionAnswer = 'authorized' | 'denied' | 'unavailable';

export interface Reminder {
  id: string;
  title: string;
  body: string;
  /** When it comes first, as an ISO time. */
  fireAt: string;
  repeat: 'none' | 'daily' | 'weekly';
}

/** A message from outside, or the data with which a reminder was scheduled. Neither is checked yet. */
export type Incoming = { message: unknown } | { reminder: unknown };

interface NotificationNativeService {
  /** Whether this platform has reminders and messages at all. */
  isPresent: boolean;
  /** Asks the student, at most once: the system remembers the answer. */
  requestPermission(): Promise<PermissionAnswer>;
  /** The present permission, without asking the student. */
  readPermission(): Promise<PermissionAnswer>;
  /** Replaces all reminders. If calls overlap, the last one counts. */
  syncSchedules(reminders: readonly Reminder[], options?: { soundEnabled?: boolean }): Promise<void>;
  cancelAll(): Promise<void>;
  /** Reports what arrives while the app is in use, and what the student taps, also if the tap has opened the app. */
  subscribe(listeners: Record<'onReceived' | 'onOpened', (incoming: Incoming) => void>): () => void;
}

/** In browsers the app has neither reminders nor messages, so it never asks for permission. */
export const notificationNativeService: NotificationNativeService = {
  isPresent: false,
  requestPermission: async () => 'unavailable',
  readPermission: async () => 'unavailable',
  syncSchedules: async () => {},
  cancelAll: async () => {},
  subscribe: () => () => {},
};
