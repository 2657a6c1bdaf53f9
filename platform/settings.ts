import Constants from 'expo-constants';
import { Platform } from 'react-native';

const extra = (Constants.expoConfig?.extra ?? {}) as Record<string, string | undefined>;

/** A server address always ends with a slash, so that paths can be appended. */
function serverAddress(): string {
  const address =
    extra.BASE_API || (Platform.OS === 'web' ? globalThis.location.origin : 'http://10.0.2.2:4010');
  return address.endsWith('/') ? address : `${address}/`;
}

/** The middle of the United States, unless the build names another place. */
function mapCenter(): { latitude: number; longitude: number } {
  const [latitude = 39.83, longitude = -98.58] = extra.DEFAULT_MAP_CENTER
    ? extra.DEFAULT_MAP_CENTER.split(',').map(Number)
    : [];
  return { latitude, longitude };
}

/** What the build was made with (see `app.config.ts`). Ready before anything else loads. */
export const settings = {
  BASE_API: serverAddress(),
  LOGO_NAME: extra.LOGO_NAME || 'Korvane',
  TINT_COLOR: extra.TINT_COLOR || '#0B65C2',
  FLAVOR: extra.FLAVOR || 'development',
  VERSION_NAME: extra.VERSION_NAME || '1.0.0',
  VERSION_CODE: extra.VERSION_CODE || '1',
  APPLICATION_ID: extra.APPLICATION_ID || 'com.korvane.client',
  /** What the browser passes for: "PHONE" or "TABLET"; empty: the window's width decides. */
  DEVICE_TYPE: extra.DEVICE_TYPE || '',
  /** True when the build knows a push service. */
  HAS_PUSH: extra.HAS_PUSH === 'true',
  /** For an analytics service that listens in `analytics.ts`. None comes with the app. */
  ANALYTICS_KEY: extra.ANALYTICS_KEY || '',
  /** Without a key the phone has no maps. */
  HAS_MAPS_KEY: extra.HAS_MAPS_KEY === 'true',
  /** Where a map opens that has nothing to show yet. */
  DEFAULT_MAP_CENTER: mapCenter(),
  /** Gives directions, under "https://" and "/maps/dir/". */
  WEB_MAPS_HOST: extra.WEB_MAPS_HOST || 'www.google.com',
  /** Addresses of map tiles in the browser, with {z}, {x} and {y}. Empty: maps show markers and lines alone. */
  MAP_TILES: extra.MAP_TILES || '',
  /** Laid over them where a map shows names. */
  MAP_LABEL_TILES: extra.MAP_LABEL_TILES || '',
  MAP_ATTRIBUTION: extra.MAP_ATTRIBUTION || '',
  SUPPORT_EMAIL: extra.SUPPORT_EMAIL || 'support@korvane.example',
  SUPPORT_PHONE_NUMBER: extra.SUPPORT_PHONE_NUMBER || '5550100',
  TERMS_OF_SERVICE_URL: extra.TERMS_OF_SERVICE_URL || `${serverAddress()}terms`,
  /** Opens the app's page in whatever store the phone has. */
  PLAY_STORE_BASE_LINK: extra.PLAY_STORE_BASE_LINK || 'market://details?id=',
};
