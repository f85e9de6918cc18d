import type { FirebaseOptions } from 'firebase/app';

export interface NativeConfig {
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
