module.exports = {
  preset: 'jest-expo',
  setupFiles: ['<rootDir>/scripts/jestSetup.js'],
  testMatch: ['<rootDir>/src/**/*.test.{ts,tsx}', '<rootDir>/scripts/**/*.test.ts'],
};
