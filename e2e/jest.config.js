module.exports = {
  rootDir: '..',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  testEnvironment: 'node',
  moduleNameMapper: { '^#/(.*)$': '<rootDir>/src/$1' },
  // For Node as it is: functions that run in the page must not call helpers of the tests.
  transform: {
    '\\.ts$': [
      'babel-jest',
      {
        presets: ['babel-preset-expo'],
        plugins: ['@babel/plugin-transform-dynamic-import'],
        caller: { platform: 'web', isServer: true },
      },
    ],
  },
  // Only what hangs takes as long: a step of a journey gives up before.
  testTimeout: 300_000,
  // Browsers mostly wait, but more of them starve each other.
  maxWorkers: 6,
  // A client of the cloud whose request was cut off keeps its clock running for half a minute.
  forceExit: true,
};
