// Away from UTC, so that a local day taken for a UTC day shows.
process.env.TZ = 'Europe/Berlin';

module.exports = {
  preset: 'jest-expo/android',
  // On a busy machine the first test of a file waits for its modules.
  testTimeout: 30_000,
  testMatch: [
    '<rootDir>/{app,KorvaneLib,platform,devserver}/**/*.test.{ts,tsx}',
    '<rootDir>/scripts/**/*.test.js',
  ],
  testEnvironment: '<rootDir>/jest.environment.js',
  setupFiles: ['<rootDir>/jest.setup.js'],
  setupFilesAfterEnv: ['<rootDir>/testing/android/refusals.js'],
  // The tests run as the Android app, but on the database, the cipher and the folders that Node has.
  moduleNameMapper: {
    '/databaseDriver$': '<rootDir>/platform/database/databaseDriver.ts',
    '/appCipher$': '<rootDir>/platform/secrets/appCipher.ts',
    '/appFolder$': '<rootDir>/platform/files/appFolder.ts',
    '^@/(.*)$': '<rootDir>/$1',
  },
  transformIgnorePatterns: [
    '/node_modules/(?!(.pnpm|react-native|@react-native|@react-native-community|expo|@expo|@expo-google-fonts|react-navigation|@react-navigation|@sentry/react-native|native-base|react-native-svg|sql-template-tag|react-redux|@gorhom|powerbi-client))',
  ],
};
