import Constants from 'expo-constants';
import type { NativeConfig } from './nativeConfig.types';

/** What `app.config.js` gave this build. */
export const nativeConfig: NativeConfig = {
  appVersion: Constants.expoConfig?.version,
  ...Constants.expoConfig?.extra,
};
