import { existsSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';

import { driver } from '@/platform/database/databaseDriver.android';
import { home } from '@/testing/android/fileSystemModule';
import { appFolder, shownAddress } from './appFolder.android';

jest.unmock('expo-file-system');
jest.mock('@/node_modules/expo-file-system/src/ExpoFileSystem', () =>
  require('@/testing/android/fileSystemModule'),
);
jest.mock('expo-sqlite', () => ({
  defaultDatabaseDirectory: `${require('@/testing/android/fileSystemModule').home}/SQLite`,
}));

afterAll(() => rmSync(home, { recursive: true }));

test.each(['a1.png', 'Prüfung [2] ^{a} & b+c.pdf'])(
  'the phone writes, takes in, downloads and removes "%s"',
  async (name) => {
    const [kept, copies] = [appFolder('kept'), appFolder('copies')];
    expect(await kept.names()).toEqual([]);
    await kept.writeBase64(name, 'AP8=');
    expect(await kept.readBytes(name)).toEqual(Uint8Array.from([0, 255]));
    expect(existsSync(kept.path(name))).toBe(true);

    await copies.download(name, 'https://server.test/first');
    await copies.download(name, 'https://[::1]:80/Hall [2] a|b%20c.png?of=50 %');
    expect(await copies.names()).toEqual([name]);
    await kept.take(name, (await shownAddress(copies.path(name)))!);
    const asked = 'https://[::1]:80/Hall%20%5B2%5D%20a%7Cb%20c.png?of=50%20%25';
    expect(await kept.readBase64(name)).toBe(btoa(asked));
    expect(await shownAddress(copies.path(name))).toBeNull();
    await kept.remove(name);
  },
);

test('the phone lists its databases, and removes one with the files beside it', async () => {
  expect(await driver.list()).toEqual([]);
  mkdirSync(`${home}/SQLite`);
  for (const name of ['7-a.db', '7-a.db-wal', '7-b.db']) writeFileSync(`${home}/SQLite/${name}`, '');
  await driver.remove('7-a.db');
  expect(await driver.list()).toEqual(['7-b.db']);
  expect(existsSync(`${home}/SQLite/7-a.db-wal`)).toBe(false);
});
