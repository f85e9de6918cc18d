import { clock } from '#/core/clock';
import { whenSaved } from '#/core/saving';
import { fileNotice } from './fileNotice';
import { notificationService } from './notificationService';

/** Files what comes while the student isn't in the app. The system may end the app as soon as this has ended. */
export async function handleBackgroundRemoteMessage(message: unknown) {
  const item = notificationService.parseRemoteMessage(message, clock.now());
  if (item && (await fileNotice(item))) await whenSaved();
}
