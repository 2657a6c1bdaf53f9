/*
 * Answers a request path from a folder on disk: the file itself when the path has an extension,
 * index.html when it has none, and a 404 text when that file can't be read.
 */
import { readFile } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';

import { content, text, type Answer } from './http';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
};

/** A file of the exported app. A path without extension is one of the app's own addresses: the page itself. */
export async function appFile(dist: string, path: string): Promise<Answer> {
  const extension = extname(path).toLowerCase();
  const root = resolve(dist);
  const file = extension ? resolve(join(root, decodeURIComponent(path))) : join(root, 'index.html');
  // The separator keeps a sibling folder out: with root "/a/dist", the path "/a/dist2/x.js" starts
  // with the root but not with "/a/dist/".
  if (!file.startsWith(root + sep)) return text('Not found', 404);
  try {
    return content(types[extension || '.html'] ?? 'application/octet-stream', await readFile(file));
  } catch {
    return extension
      ? text('Not found', 404)
      : text('The app has not been exported yet: npx expo export --platform web', 404);
  }
}
