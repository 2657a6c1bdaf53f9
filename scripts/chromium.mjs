/*
 * Finds the browser program in a fixed order: the CHROMIUM variable, the folders of PATH, the
 * usual places, and last an installation by apt-get. `find` runs once before that installation and
 * once after it, and whatever passes `isProgram` first is the answer. When nothing is found, the
 * caller gets an error that says what to do.
 */
import { accessSync, constants, existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { run } from './run.mjs';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

/**
 * `accessSync` throws for a missing file as well as for one that may not be run, so both count as
 * no.
 */
function isProgram(path) {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function find() {
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)));
  // Folders outrank names: with a PATH of /a:/b, /a/chrome wins over /b/chromium.
  return [...onPath, ...usualPlaces].find(isProgram);
}

/** The browser that the tests use: the one that CHROMIUM names, else this machine's. Installed where it can be. */
export async function chromium() {
  const chosen = process.env.CHROMIUM;
  if (chosen) {
    if (isProgram(chosen)) return chosen;
    // A wrong CHROMIUM ends the search, so the tests never run quietly in another browser than the
    // chosen one.
    throw new Error(`CHROMIUM names ${chosen}, and no program is there.`);
  }
  const found = find();
  if (found) return found;
  // Windows has no `getuid`; the optional call then gives undefined, and this branch is skipped.
  if (process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')) {
    console.log('Installing Chromium ...');
    const apt = (...args) => run('apt-get', args, { env: { DEBIAN_FRONTEND: 'noninteractive' } });
    await apt('update');
    // Without a font Chromium draws no text.
    const { output } = await apt('install', '-y', '--no-install-recommends', 'chromium', 'fonts-liberation');
    const installed = find();
    if (installed) return installed;
    console.error(output);
  }
  throw new Error(
    'The browser tests need Chromium or Chrome. Install it (on Debian: sudo apt-get install chromium), ' +
      'or set CHROMIUM to the path of the program.',
  );
}
