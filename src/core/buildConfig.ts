import { nativeConfig } from '#/platform/nativeConfig';

export const installedAppVersion = nativeConfig.appVersion?.trim() ?? '';
export const appLinkDomain = nativeConfig.appLinkDomain || 'quillora.cl';
export const deepLinkScheme = nativeConfig.deepLinkScheme || 'quillora';
/** Who is responsible for the students' data, and the address that students can write to. */
export const { dataController, supportAddress } = nativeConfig;
export const authConfig = {
  allowGuestMode: true,
  googleWebClientId: nativeConfig.googleWebClientId ?? '',
  googleIosClientId: nativeConfig.googleIosClientId,
};
