module.exports = {
  rootDir: '..',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  testEnvironment: 'node',
  moduleNameMapper: { '^#/(.*)$': '<rootDir>/src/$1' },
  // For Node as it is: functions that run in the page must not call helpers of the tests.
  transform: {
    '\\.ts$': ['babel-jest', { presets: ['babel-preset-expo'], caller: { platform: 'web', isServer: true } }],
  },
  testTimeout: 120_000,
  maxWorkers: 4,
};
