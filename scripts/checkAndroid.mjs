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
      env: { ...process.env, LINK_HOST: '', GOOGLE_MAPS_API_KEY: '', ...settings },
    });
    const main = join(copy, 'android/app/src/main');
    return { manifest: read(main, 'AndroidManifest.xml'), styles: read(main, 'res/values/styles.xml') };
  } finally {
    rmSync(copy, { recursive: true });
  }
}

const sample = prebuild({ BASE_API: '' });
const real = prebuild({ BASE_API: 'https://server.example/', GOOGLE_MAPS_API_KEY: 'maps-key' });

/** Gradle adds what the packages ask for, unless the app's own manifest takes it out. */
const manifests = Object.keys(JSON.parse(read(root, 'package.json')).dependencies)
  .map((name) => join(root, 'node_modules', name, 'android/src/main/AndroidManifest.xml'))
  .filter(existsSync)
  .map((file) => read(file));
const isAsked = (permission) =>
  [real.manifest, ...manifests].some((text) => text.includes(`permission.${permission}"`)) &&
  !real.manifest.includes(`permission.${permission}" tools:node="remove"`);

const needed =
  'INTERNET ACCESS_NETWORK_STATE CAMERA NFC BLUETOOTH_SCAN ACCESS_FINE_LOCATION POST_NOTIFICATIONS WRITE_EXTERNAL_STORAGE';
const needless = 'RECORD_AUDIO SYSTEM_ALERT_WINDOW ACCESS_BACKGROUND_LOCATION READ_MEDIA_IMAGES';

const checks = [
  ['the sample server is reached by plain HTTP', sample.manifest.includes('usesCleartextTraffic="true"')],
  [
    'a build for an HTTPS server allows no plain HTTP',
    !real.manifest.includes('usesCleartextTraffic="true"'),
  ],
  [
    'printed codes open the app',
    /<intent-filter[^>]*autoVerify="true"(?:(?!<\/intent-filter>).)*host="server\.example"/s.test(
      real.manifest,
    ),
  ],
  [
    'beacons are not hidden',
    /BLUETOOTH_SCAN" tools:remove="android:usesPermissionFlags"/.test(real.manifest),
  ],
  ['the maps get their key', /geo\.API_KEY" android:value="maps-key"/.test(real.manifest)],
  ['the app hears of the keyboard', real.manifest.includes('windowSoftInputMode="adjustResize"')],
  ['no backup takes the data to another phone', real.manifest.includes('allowBackup="false"')],
  ['the icons of the status bar are dark', real.styles.includes('windowLightStatusBar">true<')],
  [
    'the splash shows the logo',
    real.styles.includes('windowSplashScreenAnimatedIcon">@drawable/splashscreen_logo<'),
  ],
  ...needed.split(' ').map((permission) => [`${permission} is asked for`, isAsked(permission)]),
  ...needless.split(' ').map((permission) => [`${permission} is not asked for`, !isAsked(permission)]),
];

for (const [title, holds] of checks) console.log(`${holds ? 'ok    ' : 'FAILED'} ${title}`);
process.exitCode = checks.every(([, holds]) => holds) ? 0 : 1;
