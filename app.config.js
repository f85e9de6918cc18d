module.exports = {
  name: 'Quillora',
  slug: 'quillora',
  version: '0.1.0',
  scheme: 'quillora',
  orientation: 'default',
  userInterfaceStyle: 'automatic',
  platforms: ['ios', 'android', 'web'],
  android: { package: 'cl.quillora.app', permissions: ['VIBRATE'] },
  ios: { bundleIdentifier: 'cl.quillora.app', supportsTablet: true },
  web: { bundler: 'metro', output: 'single' },
  plugins: ['expo-sqlite'],
};
