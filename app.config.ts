import type { ExpoConfig } from 'expo/config';

// Build settings come from the environment; the defaults make a working development build.
const env = (name: string, fallback: string): string => process.env[name] || fallback;

const version = env('APP_VERSION', '1.0.0');
const applicationId = env('APPLICATION_ID', 'com.korvane.client');

const config: ExpoConfig = {
  name: 'RNKorvane',
  slug: 'rnkorvane',
  scheme: 'korvane',
  version,
  orientation: 'default',
  userInterfaceStyle: 'light',
  platforms: ['android', 'web'],
  android: { package: applicationId, versionCode: Number(env('APP_VERSION_CODE', '1')) },
  web: { bundler: 'metro', output: 'single' },
  plugins: ['expo-sqlite', 'expo-secure-store'],
  extra: {
    // Empty: the app asks the address that served it (browser only).
    BASE_API: env('BASE_API', ''),
    LOGO_NAME: env('LOGO_NAME', 'Korvane'),
    TINT_COLOR: env('TINT_COLOR', ''),
    FLAVOR: env('FLAVOR', 'development'),
    VERSION_NAME: version,
    VERSION_CODE: env('APP_VERSION_CODE', '1'),
    APPLICATION_ID: applicationId,
    SUPPORT_EMAIL: env('SUPPORT_EMAIL', ''),
    SUPPORT_PHONE_NUMBER: env('SUPPORT_PHONE_NUMBER', ''),
    TERMS_OF_SERVICE_URL: env('TERMS_OF_SERVICE_URL', ''),
    PLAY_STORE_BASE_LINK: env('PLAY_STORE_BASE_LINK', ''),
  },
};

export default config;
