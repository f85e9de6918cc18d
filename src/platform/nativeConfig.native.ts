import Constants from 'expo-constants';
import type { NativeConfig } from './nativeConfig.types';

/** The values that `app.config.js` gives this build. */
export const nativeConfig: NativeConfig = {
  appVersion: Constants.expoConfig?.version,
  ...Constants.expoConfig?.extra,
};
