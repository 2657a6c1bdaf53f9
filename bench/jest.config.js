const unitTests = require('../jest.config.js');

/** Measurements run as the unit tests do: as the Android app, on the database that Node has. */
module.exports = {
  ...unitTests,
  rootDir: '..',
  testMatch: ['<rootDir>/bench/*.bench.ts'],
  testTimeout: 600_000,
};
