module.exports = {
  rootDir: '..',
  testMatch: ['<rootDir>/e2e/**/*.test.ts'],
  testEnvironment: 'node',
  moduleNameMapper: { '^#/(.*)$': '<rootDir>/src/$1' },
  // Compiled for this Node version only: otherwise functions that run in the page would call Babel's helpers.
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
  // Longer than a single step may take, so that a failing step reports its own error.
  testTimeout: 300_000,
  // More browsers at once would slow each other down too much.
  maxWorkers: 6,
  // After a request was cut off, Firebase's client keeps a timer running for half a minute.
  forceExit: true,
};
