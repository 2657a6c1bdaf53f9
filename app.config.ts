import type { ExpoConfig } from 'expo/config';
import {
  AndroidConfig,
  CodeGenerator,
  type ConfigPlugin,
  withAndroidManifest,
  withMainActivity,
  withMainApplication,
} from 'expo/config-plugins';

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

/**
 * Android takes ".*" up to the next place where the pattern could go on, and never thinks again. So the folder of the
 * links needs a pattern for each depth at which it may stand.
 */
const links = linkHost
  ? ['', '/.*', '/.*/.*'].map((folders) => ({
      scheme: 'https',
      host: linkHost,
      pathPattern: `${folders}/r2/.*`,
    }))
  : [];

const edition = env('LOGO_NAME', 'Korvane');
const hasOwnLogo = ['Ondramark', 'Verantiko', 'Tesmor'].includes(edition);
const icon = `./assets/icons/${hasOwnLogo ? edition : 'Korvane'}.png`;

const config: ExpoConfig = {
  // What stands under the icon.
  name: edition,
  icon,
  slug: 'rnkorvane',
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
    intentFilters: links.length
      ? [
          {
            action: 'VIEW',
            // Since Android 12, links that the host doesn't vouch for open in the browser.
            autoVerify: true,
            category: ['BROWSABLE', 'DEFAULT'],
            data: links,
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

/** A tag that holds a link doesn't come as a link. */
const withLinksOnTags: ConfigPlugin = (app) =>
  withAndroidManifest(app, (project) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    const filter = {
      // With this mark the next run replaces it.
      $: { 'data-generated': 'true' as const },
      action: [{ $: { 'android:name': 'android.nfc.action.NDEF_DISCOVERED' } }],
      category: [{ $: { 'android:name': 'android.intent.category.DEFAULT' } }],
      data: links.map(({ scheme, host, pathPattern }) => ({
        $: { 'android:scheme': scheme, 'android:host': host, 'android:pathPattern': pathPattern },
      })),
    };
    if (links.length) activity['intent-filter'] = [...(activity['intent-filter'] ?? []), filter];
    return project;
  });

/**
 * For every change of the phone that isn't named here, Android builds the app's window anew: what was typed is gone, and
 * the camera, links and notifications stay dead until a restart. A scanner or a keyboard that connects is such a change.
 */
const withLastingActivity: ConfigPlugin = (app) =>
  withAndroidManifest(app, (project) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(project.modResults);
    const named = activity.$['android:configChanges']?.split('|') ?? [];
    const others =
      'navigation touchscreen density colorMode locale layoutDirection mcc mnc fontScale fontWeightAdjustment';
    activity.$['android:configChanges'] = [...new Set([...named, ...others.split(' ')])].join('|');
    return project;
  });

/**
 * An app that Android has ended comes back with the link that opened it first, perhaps days ago. A new link comes before
 * the app can hear it, and must take the place of the old one: the app asks for it later.
 */
const withNewestLink: ConfigPlugin = (app) =>
  withMainActivity(app, (project) => {
    const add = (tag: string, anchor: RegExp, offset: number, newSrc: string) => {
      const src = project.modResults.contents;
      const merged = CodeGenerator.mergeContents({ src, tag, anchor, offset, newSrc, comment: '//' });
      project.modResults.contents = merged.contents;
    };
    add('import-intent', /^import android\.os\.Bundle/, 0, 'import android.content.Intent');
    add(
      'new-link',
      /^class MainActivity/,
      1,
      `  override fun onNewIntent(intent: Intent) {
    if (intent.data != null) setIntent(intent)
    super.onNewIntent(intent)
  }
`,
    );
    add(
      'old-link',
      /super\.onCreate\(/,
      0,
      `    val isFromHistory = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (isFromHistory || savedInstanceState != null) setIntent(Intent(Intent.ACTION_MAIN))`,
    );
    return project;
  });

/**
 * Android would hide every beacon if the app promised that no scan tells a place, as the radio's library likes to do.
 * Up to Android 11 a scan needs other permissions, which the library's build leaves out.
 */
const withBeacons: ConfigPlugin = (app) =>
  withAndroidManifest(app, (project) => {
    const { manifest } = AndroidConfig.Manifest.ensureToolsAvailable(project.modResults);
    const asked = [
      { 'android:name': 'android.permission.BLUETOOTH_SCAN', 'tools:remove': 'android:usesPermissionFlags' },
      { 'android:name': 'android.permission.BLUETOOTH', 'android:maxSdkVersion': '30' },
      { 'android:name': 'android.permission.BLUETOOTH_ADMIN', 'android:maxSdkVersion': '30' },
    ];
    const names = asked.map((permission) => permission['android:name']);
    const others = (manifest['uses-permission'] ?? []).filter(({ $ }) => !names.includes($['android:name']));
    manifest['uses-permission'] = [...others, ...asked.map(($) => ({ $ }))];
    return project;
  });

/**
 * Over HTTP/2 all requests share one connection, which outlives each that is given up. Once it has died, as in a
 * basement, every new one hangs on it as well. With HTTP/1.1 a request takes its connection along. This must stand before
 * React Native makes its first client.
 */
const withOwnConnections: ConfigPlugin = (app) =>
  withMainApplication(app, (project) => {
    project.modResults.contents = CodeGenerator.mergeContents({
      src: project.modResults.contents,
      tag: 'own-connections',
      anchor: /super\.onCreate\(\)/,
      offset: 1,
      newSrc: `    com.facebook.react.modules.network.OkHttpClientProvider.setOkHttpClientFactory(
      com.facebook.react.modules.network.OkHttpClientFactory {
        com.facebook.react.modules.network.OkHttpClientProvider.createClientBuilder(applicationContext)
          .protocols(listOf(okhttp3.Protocol.HTTP_1_1))
          .build()
      }
    )`,
      comment: '//',
    }).contents;
    return project;
  });

const forPhones = withOwnConnections(
  withBeacons(withNewestLink(withLinksOnTags(withLastingActivity(config)))),
);

// Android refuses plain HTTP, which only a build for such a server, as the sample is, should speak.
export default /^https:/i.test(server) ? forPhones : withPlainHTTP(forPhones);
