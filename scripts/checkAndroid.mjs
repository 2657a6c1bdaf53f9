// Makes the Android project for two kinds of server and looks in it for what the app needs on a phone.
import { execFileSync } from 'node:child_process';
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync, existsSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const read = (...path) => readFileSync(join(...path), 'utf8');

/** In a copy, since it writes into the project. */
function prebuild(settings) {
  const copy = mkdtempSync(join(tmpdir(), 'korvane-android-'));
  try {
    for (const name of ['app.config.ts', 'package.json', 'assets']) {
      cpSync(join(root, name), join(copy, name), { recursive: true });
    }
    symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'));
    execFileSync('npx', ['expo', 'prebuild', '--platform', 'android', '--no-install'], {
      cwd: copy,
      env: { ...process.env, APPLICATION_ID: '', LINK_HOST: '', GOOGLE_MAPS_API_KEY: '', ...settings },
    });
    const main = join(copy, 'android/app/src/main');
    return {
      manifest: read(main, 'AndroidManifest.xml'),
      styles: read(main, 'res/values/styles.xml'),
      application: read(main, 'java/com/korvane/client/MainApplication.kt'),
    };
  } finally {
    rmSync(copy, { recursive: true });
  }
}

const sample = prebuild({ BASE_API: '' });
const real = prebuild({ BASE_API: 'https://server.example/', GOOGLE_MAPS_API_KEY: 'maps-key' });

/** The manifest that Gradle takes for a package: its build may name another one, even one that isn't there. */
function manifestOf(name) {
  const folder = join(root, 'node_modules', name, 'android');
  const build = join(folder, 'build.gradle');
  const named = existsSync(build) && /manifest\.srcFile\b\W*([\w/.]+)/.exec(read(build))?.[1];
  const file = join(folder, named || 'src/main/AndroidManifest.xml');
  return existsSync(file) ? read(file) : '';
}

/** The entries that ask for a permission, and none that is only written about. */
const entriesOf = (manifest, permission) =>
  (manifest.replace(/<!--.*?-->/gs, '').match(/<uses-permission\b[^>]*>/g) ?? []).filter((entry) =>
    entry.includes(`permission.${permission}"`),
  );

/** Gradle adds what the packages ask for, but what the app's own manifest says of a permission holds. */
const manifests = Object.keys(JSON.parse(read(root, 'package.json')).dependencies).map(manifestOf);
function isAsked(permission, lastVersion) {
  const own = entriesOf(real.manifest, permission);
  const entries = own.length > 0 ? own : manifests.flatMap((manifest) => entriesOf(manifest, permission));
  return entries.some(
    (entry) =>
      !entry.includes('tools:node="remove"') &&
      Number(/maxSdkVersion="(\d+)"/.exec(entry)?.[1] ?? Infinity) >= lastVersion,
  );
}

/** As Android matches: ".*" ends where the pattern's next character first comes, and is never tried longer. */
function isMatch(pattern, path) {
  if (pattern === '.*') return true;
  if (!pattern.startsWith('.*'))
    return pattern[0] === path[0] && (!pattern || isMatch(pattern.slice(1), path.slice(1)));
  const end = path.indexOf(pattern[2]);
  return end >= 0 && isMatch(pattern.slice(2), path.slice(end));
}

/** Whether the app is asked for an address that arrives with this action. */
function isOpened(action, path) {
  const filters = real.manifest
    .split('<intent-filter')
    .filter((text) => text.includes(`"${action}"`) && text.includes('"android.intent.category.DEFAULT"'));
  const patterns = filters.flatMap((text) => [
    ...text.matchAll(/host="server\.example" android:pathPattern="([^"]+)"/g),
  ]);
  return patterns.some(([, pattern]) => isMatch(pattern, path));
}

const VIEW = 'android.intent.action.VIEW';
const TAG = 'android.nfc.action.NDEF_DISCOVERED';

/** Whatever of these changes, the app's window stays as it is. */
const changes = `orientation screenSize smallestScreenSize screenLayout density uiMode colorMode fontScale
  fontWeightAdjustment locale layoutDirection navigation keyboard keyboardHidden touchscreen mcc mnc`;
const handled = /configChanges="([^"]*)"/.exec(real.manifest)?.[1].split('|') ?? [];

/** What the app's own `onCreate` asks of React Native: nothing here compiles it, so a wrong name would end the build. */
const network = 'com.facebook.react.modules.network.';
const asked = real.application
  .split(network)
  .slice(1)
  .map((text) => /^(\w+)(?:\.(\w+))?/.exec(text));
const api = read(root, 'node_modules/react-native/ReactAndroid/api/ReactAndroid.api');
const isKnown = ([, type, method]) =>
  api
    .split(`class ${network.replaceAll('.', '/')}${type} {`)[1]
    ?.split('\n}')[0]
    .includes(method ? ` fun ${method} (` : '');

const needed =
  'INTERNET ACCESS_NETWORK_STATE CAMERA NFC BLUETOOTH_SCAN ACCESS_FINE_LOCATION ACCESS_COARSE_LOCATION POST_NOTIFICATIONS';
/** Later versions of Android do without them. */
const neededUpTo = { BLUETOOTH: 30, BLUETOOTH_ADMIN: 30, WRITE_EXTERNAL_STORAGE: 29 };
const needless = 'RECORD_AUDIO SYSTEM_ALERT_WINDOW ACCESS_BACKGROUND_LOCATION READ_MEDIA_IMAGES';

const checks = [
  ['the sample server is reached by plain HTTP', sample.manifest.includes('usesCleartextTraffic="true"')],
  [
    'a build for an HTTPS server allows no plain HTTP',
    !real.manifest.includes('usesCleartextTraffic="true"'),
  ],
  ['Android is asked to verify the links', real.manifest.includes('autoVerify="true"')],
  ...['/r2/7', '/x/r2/7', '/x/y/r2/7'].flatMap((path) => [
    [`a printed code with ${path} opens the app`, isOpened(VIEW, path)],
    [`a tag with ${path} opens the app`, isOpened(TAG, path)],
  ]),
  ['other pages of the server stay in the browser', ![VIEW, TAG].some((action) => isOpened(action, '/help'))],
  ...changes
    .split(/\s+/)
    .map((change) => [`the window outlives a change of ${change}`, handled.includes(change)]),
  [
    'beacons are not hidden',
    /BLUETOOTH_SCAN" tools:remove="android:usesPermissionFlags"/.test(real.manifest),
  ],
  ['the maps get their key', /geo\.API_KEY" android:value="maps-key"/.test(real.manifest)],
  ['the app hears of the keyboard', real.manifest.includes('windowSoftInputMode="adjustResize"')],
  [
    'the app speaks HTTP/1.1 alone, from its first request',
    /super\.onCreate\(\)[^]*setOkHttpClientFactory\([^]*HTTP_1_1[^]*loadReactNative\(/.test(real.application),
  ],
  ['React Native knows what is asked of its HTTP library', asked.length > 0 && asked.every(isKnown)],
  ['no backup takes the data to another phone', real.manifest.includes('allowBackup="false"')],
  ['the icons of the status bar are dark', real.styles.includes('windowLightStatusBar">true<')],
  [
    'the splash shows the logo',
    real.styles.includes('windowSplashScreenAnimatedIcon">@drawable/splashscreen_logo<'),
  ],
  ...needed.split(' ').map((permission) => [`${permission} is asked for`, isAsked(permission, Infinity)]),
  ...Object.entries(neededUpTo).map(([permission, version]) => [
    `${permission} is asked for up to version ${version}`,
    isAsked(permission, version),
  ]),
  ...needless.split(' ').map((permission) => [`${permission} is not asked for`, !isAsked(permission, 0)]),
];

for (const [title, holds] of checks) console.log(`${holds ? 'ok    ' : 'FAILED'} ${title}`);
process.exitCode = checks.every(([, holds]) => holds) ? 0 : 1;
