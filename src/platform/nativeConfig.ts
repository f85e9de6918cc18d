import Constants from 'expo-constants';
import type { FirebaseOptions } from 'firebase/app';

interface NativeConfig {
  environment?: string;
  appVersion?: string;
  appLinkDomain?: string;
  deepLinkScheme?: string;
  googleWebClientId?: string;
  googleIosClientId?: string;
  firebase?: FirebaseOptions;
  cloudAddress?: string;
  dataController?: string;
  supportAddress?: string;
}

/** What `app.config.js` gave this build. */
export const nativeConfig: NativeConfig = {
  appVersion: Constants.expoConfig?.version,
  ...Constants.expoConfig?.extra,
};
