const { join } = require('node:path');

// A project of its own leaves these to the whole run.
const { testTimeout: _unit, ...unitTests } = require('../jest.config.js');
const { testTimeout: _browser, maxWorkers: _workers, ...browserTests } = require('../e2e/jest.config.js');

const inBrowser = ['assetChart', 'appStart', 'lineItems', 'saveEdit', 'scrolling', 'siteMap', 'storeRows'];

module.exports = {
  testTimeout: 600_000,
  projects: [
    // Most run as the unit tests do: as the Android app, on the database that Node has.
    {
      ...unitTests,
      rootDir: join(__dirname, '..'),
      testMatch: ['<rootDir>/bench/*.bench.ts'],
      testPathIgnorePatterns: inBrowser,
    },
    {
      ...browserTests,
      rootDir: join(__dirname, '../e2e'),
      roots: [__dirname],
      testMatch: inBrowser.map((name) => `**/${name}.bench.ts`),
    },
  ],
};
