/** Values of a build come from its environment; without them the app works on this device alone. */
const {
  QUILLORA_ENVIRONMENT,
  QUILLORA_LINK_DOMAIN,
  QUILLORA_SCHEME,
  QUILLORA_GOOGLE_WEB_CLIENT_ID,
  QUILLORA_GOOGLE_IOS_CLIENT_ID,
  QUILLORA_FIREBASE,
  QUILLORA_CLOUD_ADDRESS,
  QUILLORA_DATA_CONTROLLER,
  QUILLORA_SUPPORT_ADDRESS,
} = process.env;

const scheme = QUILLORA_SCHEME || 'quillora';
const appLinkDomain = QUILLORA_LINK_DOMAIN || 'quillora.cl';
const linkHosts = [...new Set([appLinkDomain, `www.${appLinkDomain.replace(/^www\./, '')}`])];

/** An iPhone comes back from Google's sign-in by the client id, read backwards. */
const googleReturn = QUILLORA_GOOGLE_IOS_CLIENT_ID?.split('.').reverse().join('.');

module.exports = {
  name: 'Quillora',
  slug: 'quillora',
  version: '0.1.0',
  // Reminders and older links say quillora:// whatever the build's own scheme is.
  scheme: [...new Set([scheme, 'quillora'])],
  icon: './assets/icon.png',
  platforms: ['ios', 'android', 'web'],
  android: {
    package: 'cl.quillora.app',
    adaptiveIcon: { foregroundImage: './assets/icon-foreground.png', backgroundColor: '#021A46' },
    permissions: ['VIBRATE'],
    blockedPermissions: [
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.WRITE_EXTERNAL_STORAGE',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: linkHosts.map((host) => ({ scheme: 'https', host })),
      },
    ],
  },
  ios: {
    bundleIdentifier: 'cl.quillora.app',
    supportsTablet: true,
    userInterfaceStyle: 'automatic',
    associatedDomains: linkHosts.map((host) => `applinks:${host}`),
  },
  web: { bundler: 'metro', output: 'single', lang: 'es-CL', favicon: './assets/favicon.png' },
  plugins: [
    'expo-sqlite',
    'expo-apple-authentication',
    ...(googleReturn ? [['@react-native-google-signin/google-signin', { iosUrlScheme: googleReturn }]] : []),
  ],
  extra: {
    environment: QUILLORA_ENVIRONMENT,
    appLinkDomain,
    deepLinkScheme: scheme,
    googleWebClientId: QUILLORA_GOOGLE_WEB_CLIENT_ID,
    googleIosClientId: QUILLORA_GOOGLE_IOS_CLIENT_ID,
    firebase: QUILLORA_FIREBASE ? JSON.parse(QUILLORA_FIREBASE) : undefined,
    cloudAddress: QUILLORA_CLOUD_ADDRESS,
    dataController: QUILLORA_DATA_CONTROLLER,
    supportAddress: QUILLORA_SUPPORT_ADDRESS,
  },
};
