/** In browsers the app has no reminders and no push messages. */
export const NotificationBootstrap = () => null;
