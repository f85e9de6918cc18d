/** A browser neither reminds nor receives messages. */
export const NotificationBootstrap = () => null;
