jest.mock('#/platform/appStorage', () => require('#/testing/memoryStorage'));
jest.mock('#/platform/restart', () => {
  const nextRun = require('#/testing/nextRun'); // Each copy of the app in a test needs its own.
  return { ...jest.requireActual('#/platform/restart'), restartKeepingUnsaved: () => nextRun.beginNextRun() };
});
// On an iPhone, a dialog takes more than half a second to close. Jest warns of a leak if a worker waits that long.
jest.mock('#/platform/modalClosingTime', () => {
  const { MODAL_CLOSING_MS } = jest.requireActual('#/platform/modalClosingTime');
  return { MODAL_CLOSING_MS: Math.min(MODAL_CLOSING_MS, 100) };
});

// As on phones, without `navigator.locks`: those of newer Node versions don't work with a test's fake timers.
Object.defineProperty(globalThis, 'navigator', { value: { product: 'ReactNative' }, configurable: true });

// On a busy machine, what a test waits for may take long.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 60_000 });
  return library;
});

// Expo's preset for Jest only has the modules that exist on iPhones too.
for (const name of ['ExpoNotificationChannelManager', 'ExpoNotificationChannelGroupManager'])
  globalThis.expo.modules[name] = { setNotificationChannelAsync: async () => null };
