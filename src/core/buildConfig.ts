import { nativeConfig } from '#/platform/nativeConfig';

export const installedAppVersion = nativeConfig.appVersion?.trim() ?? '';
export const appLinkDomain = nativeConfig.appLinkDomain || 'quillora.cl';
export const deepLinkScheme = nativeConfig.deepLinkScheme || 'quillora';
/** Who answers for what the app knows of students, and where they can write to. */
export const { dataController, supportAddress } = nativeConfig;
export const authConfig = {
  allowGuestMode: true,
  googleWebClientId: nativeConfig.googleWebClientId ?? '',
  googleIosClientId: nativeConfig.googleIosClientId,
};
