import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, type ConfigPlugin, withAndroidManifest } from 'expo/config-plugins';

// Build settings come from the environment; the defaults make a working development build.
const env = (name: string, fallback = ''): string => process.env[name] || fallback;

const version = env('APP_VERSION', '1.0.0');
const versionCode = env('APP_VERSION_CODE', '1');
const applicationId = env('APPLICATION_ID', 'com.korvane.client');
const server = env('BASE_API');
const pushServiceFile = env('GOOGLE_SERVICES_FILE');
const mapsKey = env('GOOGLE_MAPS_API_KEY');

const mapCenter = env('DEFAULT_MAP_CENTER');
if (mapCenter && !/^-?\d+(\.\d+)?, ?-?\d+(\.\d+)?$/.test(mapCenter)) {
  throw new Error('DEFAULT_MAP_CENTER takes a latitude and a longitude, as in "48.14,11.58".');
}

/** The host whose printed codes and tags open the app: the server's own, unless another one is named. */
const linkHost = env('LINK_HOST', /^https:\/\/([^/:]+)/.exec(server)?.[1]);

const edition = env('LOGO_NAME', 'Korvane');
const hasOwnLogo = ['Ondramark', 'Verantiko', 'Tesmor'].includes(edition);
const icon = `./assets/icons/${hasOwnLogo ? edition : 'Korvane'}.png`;

const config: ExpoConfig = {
  // What stands under the icon.
  name: edition,
  icon,
  slug: 'rnkorvane',
  scheme: 'korvane',
  version,
  orientation: 'default',
  userInterfaceStyle: 'light',
  platforms: ['android', 'web'],
  android: {
    package: applicationId,
    adaptiveIcon: { foregroundImage: icon, backgroundColor: '#FFFFFF' },
    versionCode: Number(versionCode),
    // The key that protects stored tokens stays on the phone, and two phones must not share an installation.
    allowBackup: false,
    // The framework asks for it by itself, for its own messages to developers.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    googleServicesFile: pushServiceFile || undefined,
    intentFilters: linkHost
      ? [
          {
            action: 'VIEW',
            // Since Android 12, links that the host doesn't vouch for open in the browser.
            autoVerify: true,
            category: ['BROWSABLE', 'DEFAULT'],
            data: [{ scheme: 'https', host: linkHost, pathPattern: '.*/r2/.*' }],
          },
        ]
      : [],
  },
  web: { bundler: 'metro', output: 'single', favicon: icon },
  plugins: [
    // Android cuts a circle of 192 points out of it; the icons have a margin for that.
    ['expo-splash-screen', { image: icon, imageWidth: 240, backgroundColor: '#FFFFFF' }],
    ['expo-status-bar', { style: 'dark' }],
    'expo-sqlite',
    'expo-secure-store',
    ['expo-notifications', { defaultChannel: 'default' }],
    // Videos are taken by the phone's own camera app, which has the microphone.
    ['expo-camera', { recordAudioAndroid: false }],
    ['expo-image-picker', { microphonePermission: false }],
    // It adds to the gallery and reads nothing there: photos are chosen in the phone's own picker.
    ['expo-media-library', { granularPermissions: [] }],
    'react-native-nfc-manager',
    ['react-native-maps', { androidGoogleMapsApiKey: mapsKey }],
  ],
  extra: {
    // Empty: the app asks the address that served it (browser), or this machine as an emulator sees it.
    BASE_API: server,
    LOGO_NAME: env('LOGO_NAME'),
    TINT_COLOR: env('TINT_COLOR'),
    FLAVOR: env('FLAVOR'),
    VERSION_NAME: version,
    VERSION_CODE: versionCode,
    APPLICATION_ID: applicationId,
    DEVICE_TYPE: env('DEVICE_TYPE'),
    HAS_PUSH: String(pushServiceFile !== ''),
    ANALYTICS_KEY: env('ANALYTICS_KEY'),
    HAS_MAPS_KEY: String(mapsKey !== ''),
    DEFAULT_MAP_CENTER: mapCenter,
    WEB_MAPS_HOST: env('WEB_MAPS_HOST'),
    MAP_TILES: env('MAP_TILES'),
    MAP_LABEL_TILES: env('MAP_LABEL_TILES'),
    MAP_ATTRIBUTION: env('MAP_ATTRIBUTION'),
    SUPPORT_EMAIL: env('SUPPORT_EMAIL'),
    SUPPORT_PHONE_NUMBER: env('SUPPORT_PHONE_NUMBER'),
    TERMS_OF_SERVICE_URL: env('TERMS_OF_SERVICE_URL'),
    PLAY_STORE_BASE_LINK: env('PLAY_STORE_BASE_LINK'),
  },
};

const withPlainHTTP: ConfigPlugin = (app) =>
  withAndroidManifest(app, (project) => {
    AndroidConfig.Manifest.getMainApplicationOrThrow(project.modResults).$['android:usesCleartextTraffic'] =
      'true';
    return project;
  });

/** The radio's library promises that no scan tells a place, and for that Android would hide every beacon. */
const withBeacons: ConfigPlugin = (app) =>
  withAndroidManifest(app, (project) => {
    const { manifest } = AndroidConfig.Manifest.ensureToolsAvailable(project.modResults);
    const name = 'android.permission.BLUETOOTH_SCAN';
    const scan = { 'android:name': name, 'tools:remove': 'android:usesPermissionFlags' };
    const others = (manifest['uses-permission'] ?? []).filter(({ $ }) => $['android:name'] !== name);
    manifest['uses-permission'] = [...others, { $: scan }];
    return project;
  });

// Android refuses plain HTTP, which only a build for such a server, as the sample is, should speak.
export default withBeacons(/^https:/i.test(server) ? config : withPlainHTTP(config));
