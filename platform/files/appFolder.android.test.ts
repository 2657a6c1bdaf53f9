/*
 * Runs the Android folder code and database driver under Node, with the native file module
 * replaced by one that works in a real folder, `home`. The tests act through the app's functions
 * and then look at the disk with `node:fs`. They share that folder and run in order, so what one
 * leaves behind is there for the next.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { File } from 'expo-file-system';

import { damagedFiles, keepDamaged } from '@/platform/database/damagedFiles';
import { driver } from '@/platform/database/databaseDriver.android';
import { settings } from '@/platform/settings';
import { deliver } from '@/platform/transfer/request';
import { home } from '@/testing/android/fileSystemModule';
import { appFolder, shownAddress } from './appFolder.android';

jest.unmock('expo-file-system');
jest.mock('@/node_modules/expo-file-system/src/ExpoFileSystem', () =>
  require('@/testing/android/fileSystemModule'),
);
// Modules that import the plain `./appFolder` get the Android one too, and so work on the same
// files.
jest.mock('./appFolder', () => require('./appFolder.android'));
jest.mock('expo-sqlite', () => ({
  defaultDatabaseDirectory: `${require('@/testing/android/fileSystemModule').home}/SQLite`,
}));

afterAll(() => rmSync(home, { recursive: true }));

test.each(['a1.png', 'Prüfung [2] ^{a} & b+c.pdf'])(
  'the phone writes, takes in, downloads and removes "%s"',
  async (name) => {
    const [kept, copies] = [appFolder('kept'), appFolder('copies')];
    expect(await kept.names()).toEqual([]);
    // These are the bytes 0 and 255. The second is not valid UTF-8, so a detour through text would
    // change it.
    await kept.writeBase64(name, 'AP8=');
    expect(await kept.readBase64(name)).toBe('AP8=');
    expect(existsSync(kept.path(name))).toBe(true);

    await copies.download(name, 'https://server.test/first', false);
    // The host keeps its brackets; after it, blanks, brackets and the bar are escaped. `%20` first
    // becomes `%2520` and then `%20` again, while the lone `%` stays `%25`. The content expected
    // below is the address asked for.
    await copies.download(name, ' https://[::1]:80/Hall [2] a|b%20c.png?of=50 % ', false);
    expect(await copies.names()).toEqual([name]);
    await kept.take(name, (await shownAddress(copies.path(name)))!);
    const asked = 'https://[::1]:80/Hall%20%5B2%5D%20a%7Cb%20c.png?of=50%20%25';
    expect(await kept.readBase64(name)).toBe(btoa(asked));
    // Gone from the copies, so `take` has moved the file and not fallen back to copying.
    expect(await shownAddress(copies.path(name))).toBeNull();
    // The run for the next name begins by expecting an empty folder.
    await kept.remove(name);
  },
);

test('a film goes up straight from its place, and the answer counts as that of any request', async () => {
  const folder = appFolder('kept');
  await folder.writeBase64('film.mp4', btoa('film'));
  const bytes = jest.spyOn(File.prototype, 'bytes');
  const bodies: string[] = [];
  const server = createServer(async (message, response) => {
    // Pushed before the status is chosen, so the first request sees a length of 1 and gets 415,
    // the second 200.
    bodies.push(`${message.method} ${message.headers['content-type']} ${await text(message)}`);
    response.writeHead(bodies.length === 1 ? 415 : 200).end('{"size": 4}');
  });
  await new Promise<void>((resolve) => void server.listen(0, resolve));
  settings.BASE_API = `http://127.0.0.1:${(server.address() as AddressInfo).port}/`;

  const content = await folder.open('film.mp4');
  const send = () => deliver('film', { method: 'PUT', headers: {}, body: content }, { size: content.size });
  await expect(send()).rejects.toMatchObject({ status: 415 });
  await send();
  expect(bodies).toEqual(Array(2).fill('PUT application/octet-stream film'));
  expect(bytes).not.toHaveBeenCalled();
  await expect(folder.open('lost.mp4')).rejects.toThrow('no file');
  server.close();
  server.closeAllConnections();
});

test('a download that fails leaves nothing behind', async () => {
  jest.spyOn(File.prototype, 'move').mockRejectedValueOnce(new Error('The memory is full.'));
  const download = appFolder('copies').download('late.mp4', 'https://server.test/film', false);
  await expect(download).rejects.toThrow('full');
  // `names()` would hide a leftover `late.mp4.part`, so the disk itself is read.
  expect(readdirSync(`${home}/cache/Korvane`).filter((name) => name.startsWith('late'))).toEqual([]);
});

test('the phone lists its databases, removes one with the files beside it, and sets a damaged one aside', async () => {
  expect(await driver.list()).toEqual([]);
  mkdirSync(`${home}/SQLite`);
  // Each file holds its own name, so the contents read at the end tell which ones were set aside.
  for (const name of ['7-a.db', '7-a.db-wal', '7-b.db', '7-b.db-wal'])
    writeFileSync(`${home}/SQLite/${name}`, name);
  await driver.remove('7-a.db');
  expect(await driver.list()).toEqual(['7-b.db']);
  expect(existsSync(`${home}/SQLite/7-a.db-wal`)).toBe(false);

  await keepDamaged(driver, '7-b.db');
  expect(await driver.list()).toEqual([]);
  const kept = (await damagedFiles()).map(({ filePath }) => readFileSync(filePath, 'utf8'));
  expect(kept.sort()).toEqual(['7-b.db', '7-b.db-wal']);
});
