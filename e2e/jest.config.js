module.exports = {
  testEnvironment: '<rootDir>/environment.js',
  testMatch: ['<rootDir>/**/*.test.ts'],
  transform: { '\\.ts$': '<rootDir>/transform.js' },
  moduleNameMapper: { '^@/(.*)$': '<rootDir>/../$1' },
  setupFiles: ['<rootDir>/symbols.js'],
  globalSetup: '<rootDir>/setup.mjs',
  testTimeout: 180000,
  // Each worker runs a browser and a server of its own.
  maxWorkers: '40%',
};
