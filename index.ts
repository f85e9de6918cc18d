import '#/core/schemas';
// These two stores decide which screen comes first: they are read while the other modules still load.
import '#/core/settingsStore';
import '#/core/appFlowStore';
import { registerRootComponent } from 'expo';
import { isFirebaseConfigured } from '#/account/firebaseConfig';
import { App } from '#/app/App';
import { startupPerformance } from '#/core/startupPerformance';
import { pushMessages } from '#/platform/pushMessages';

startupPerformance.mark('nativeEntry');
if (isFirebaseConfigured()) {
  // A message may start the app without any screen.
  pushMessages.setBackgroundHandler(async (message) => {
    const { handleBackgroundRemoteMessage } = await import('#/notifications/backgroundMessages');
    await handleBackgroundRemoteMessage(message);
  });
}
registerRootComponent(App);
