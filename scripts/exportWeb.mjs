import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root, run } from './run.mjs';

/** Changes with everything that the exported app is made of, the settings from the environment included. */
async function fingerprint() {
  const hash = createHash('sha256');
  const { tsImport } = await import('tsx/esm/api');
  const { default: config } = await tsImport('../app.config.ts', import.meta.url);
  hash.update(JSON.stringify(config.default ?? config));
  for (const file of ['package-lock.json', 'babel.config.js', 'metro.config.js']) {
    hash.update(readFileSync(join(root, file)));
  }
  for (const folder of ['app', 'KorvaneLib', 'platform']) {
    const files = readdirSync(join(root, folder), { recursive: true, withFileTypes: true })
      .filter((entry) => entry.isFile() && !/\.test\.tsx?$/.test(entry.name))
      .map((entry) => join(entry.parentPath ?? entry.path, entry.name))
      .sort();
    for (const file of files) hash.update(file.slice(root.length)).update(readFileSync(file));
  }
  return hash.digest('hex');
}

/** Brings `dist/web`, the app as a browser loads it, up to date with the sources; or `dist/named`, which isn't minified. */
export async function exportWeb({ keepsNames = false } = {}) {
  const target = join(root, 'dist', keepsNames ? 'named' : 'web');
  const stamp = `${target}.sources`;
  const current = await fingerprint();
  if (
    existsSync(join(target, 'index.html')) &&
    existsSync(stamp) &&
    readFileSync(stamp, 'utf8') === current
  ) {
    return;
  }
  console.log('Building the app for the browser ...');
  // Built aside and then put in place, so that a server which is running never shows half an app.
  const fresh = `${target}.${process.pid}`;
  const args = ['expo', 'export', '--platform', 'web', '--output-dir', fresh];
  const { code, output } = await run('npx', keepsNames ? [...args, '--no-minify'] : args);
  if (code !== 0) {
    rmSync(fresh, { recursive: true, force: true });
    throw new Error(`The app could not be built for the browser.\n${output}`);
  }
  rmSync(target, { recursive: true, force: true });
  renameSync(fresh, target);
  writeFileSync(stamp, current);
}
