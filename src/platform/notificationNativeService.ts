export type PermissionAnswer = 'authorized' | 'denied' | 'unavailable';

interface NotificationNativeService {
  /** Whether this device can remind at all. */
  isPresent: boolean;
  /** Asks the student, at most once: the system remembers the answer. */
  requestPermission(): Promise<PermissionAnswer>;
  /** What the student has answered, or has set since, without asking. */
  readPermission(): Promise<PermissionAnswer>;
}

/** A browser neither reminds nor receives messages, so nobody is asked there. */
export const notificationNativeService: NotificationNativeService = {
  isPresent: false,
  requestPermission: async () => 'unavailable',
  readPermission: async () => 'unavailable',
};
