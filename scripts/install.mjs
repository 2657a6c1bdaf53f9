import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { root, run } from './run.mjs';

/** npm writes the second file when an installation is complete, so a broken one doesn't count. */
const wanted = join(root, 'package-lock.json');
const installed = join(root, 'node_modules', '.package-lock.json');

function isInstalled() {
  if (!existsSync(installed)) return false;
  const present = JSON.parse(readFileSync(installed, 'utf8')).packages;
  return Object.entries(JSON.parse(readFileSync(wanted, 'utf8')).packages).every(
    // Optional packages are those of other operating systems.
    ([path, { version, optional }]) => !path || optional || present[path]?.version === version,
  );
}

/** Installs the packages that the lock file names, unless they are there. */
export async function installPackages() {
  if (isInstalled()) return;
  console.log('Installing packages (this takes a minute or two, once) ...');
  // A complete folder that is merely out of date is brought up to date in place, which is quicker.
  const { code, output } = await run('npm', [
    ...(existsSync(installed) ? ['install', '--no-save'] : ['ci']),
    // Also where the environment says "production".
    '--include=dev',
  ]);
  if (code !== 0) throw new Error(`The packages could not be installed.\n${output}`);
}
