jest.mock('#/platform/appStorage', () => require('#/platform/memoryStorage'));
jest.mock('#/platform/startAnew', () => {
  const nextRun = require('#/core/saving/nextRun'); // Of this copy of the app: a test may open several.
  return { ...jest.requireActual('#/platform/startAnew'), openAnew: () => nextRun.beginNextRun() };
});

// As on phones: newer versions of Node have locks there, which know nothing of a test's clock.
Object.defineProperty(globalThis, 'navigator', { value: { product: 'ReactNative' }, configurable: true });

// What a test waits for comes late on a machine with much else to do.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 60_000 });
  return library;
});

// The presets know only the facilities that an iPhone has too.
for (const name of ['ExpoNotificationChannelManager', 'ExpoNotificationChannelGroupManager'])
  globalThis.expo.modules[name] = { setNotificationChannelAsync: async () => null };
