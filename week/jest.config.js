/**
 * Spreads the shared unit test settings and narrows them to the tests under week, whose extra
 * setup file runs last.
 */
const unitTests = require('../jest.config');

module.exports = {
  ...unitTests,
  rootDir: '..',
  runtime: '<rootDir>/week/runtime.js',
  setupFiles: [...unitTests.setupFiles, '<rootDir>/week/setup.js'],
  testMatch: ['<rootDir>/week/**/*.test.ts'],
  moduleNameMapper: { ...unitTests.moduleNameMapper, '/appCipher$': '<rootDir>/week/appCipher.ts' },
};
