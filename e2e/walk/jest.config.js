/**
 * Runs only the walks, two at a time, with the browser tests' other settings.
 */
const browserTests = require('../jest.config');

module.exports = {
  ...browserTests,
  rootDir: '..',
  testMatch: ['<rootDir>/walk/runs.ts'],
  maxConcurrency: 2,
  globalSetup: '<rootDir>/walk/setup.mjs',
};
