export type PermissionAnswer = 'authorized' | 'denied' | 'unavailable';

export interface Reminder {
  id: string;
  title: string;
  body: string;
  /** The first time, in ISO form. */
  fireAt: string;
  repeat: 'none' | 'daily' | 'weekly';
}

/** As it came from outside, or as the reminder was scheduled. */
export type Incoming = { message: unknown } | { reminder: unknown };

interface NotificationNativeService {
  /** Whether this device reminds and receives messages at all. */
  isPresent: boolean;
  /** Asks the student, at most once: the system remembers the answer. */
  requestPermission(): Promise<PermissionAnswer>;
  /** What the student has answered, or has set since, without asking. */
  readPermission(): Promise<PermissionAnswer>;
  /** Replaces all reminders. Of requests that overlap, the last one holds. */
  syncSchedules(reminders: readonly Reminder[], options?: { soundEnabled?: boolean }): Promise<void>;
  cancelAll(): Promise<void>;
  /** Hears what comes while the student is in the app, and what they tap, also when that has opened the app. */
  subscribe(listeners: Record<'onReceived' | 'onOpened', (incoming: Incoming) => void>): () => void;
}

/** A browser neither reminds nor receives messages, so nobody is asked there. */
export const notificationNativeService: NotificationNativeService = {
  isPresent: false,
  requestPermission: async () => 'unavailable',
  readPermission: async () => 'unavailable',
  syncSchedules: async () => {},
  cancelAll: async () => {},
  subscribe: () => () => {},
};
