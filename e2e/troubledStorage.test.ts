/*
 * Tests how the app copes when the browser's storage is full or its database files are broken.
 * `fill` uses up the room from inside the page; `damage` overwrites one page of a database file
 * while the app is closed. Most of the tests first make a change offline with `ignoreWorkOrder`,
 * and success then means that this one change still reaches the server. The order of steps
 * matters: data must be loaded before the room is taken, and the app ended before a file is
 * touched.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Database } from 'node-sqlite3-wasm';

import { type App, appTest } from './appTest';
import { hasAllData, pressLogout, signIn } from './signIn';
import { hold } from './steps/gestures';
import { press } from './steps/screen';
import { ignoreWorkOrder } from './steps/tasks';

/** Leaves no room in the browser's storage, neither for files nor for short texts. */
async function fill(app: App): Promise<void> {
  // The quota is set through the DevTools protocol, so this needs a Chromium browser.
  const session = await app.context.newCDPSession(app.page);
  const { origin } = new URL(app.page.url());
  const { usage } = await app.page.evaluate(() => navigator.storage.estimate());
  // With the quota equal to what is in use, further data have no room.
  await session.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: usage });
  await app.page.evaluate(() => {
    // Halves from 4,000,000 down to 1; then `Math.floor(1 / 2)` gives 0 and the loop ends. The
    // last pieces are single characters, so hardly a gap remains.
    for (let size = 4_000_000; size >= 1; size = Math.floor(size / 2)) {
      try {
        // Has no end of its own: the error from a full storage leaves it. Size and number make
        // each key new, as a repeated key would replace a text instead of adding one.
        for (let at = 0; ; at += 1) localStorage.setItem(`full ${size} ${at}`, 'x'.repeat(size));
      } catch {
        // Smaller pieces may still fit.
      }
    }
  });
}

appTest('on a full phone people sign out, and nobody is signed in at the next start', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await press(app, 'toolstab');
  await fill(app);
  await pressLogout(app);
  await app.byID('username').waitFor();
  // The sign-in screen alone would not prove much, since a session left in the storage would come
  // back at the next start.
  await app.killAndReopen();
  await app.byID('username').waitFor();
});

appTest('on a full phone work goes up, and a reset makes room', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.goOffline();
  await ignoreWorkOrder(app);
  await fill(app);
  // The download behind the upload finds no room, and says so whenever it comes to that.
  const later = app.page.getByText('Sync Later').filter({ visible: true });
  // Playwright runs this whenever the button is in the way of an action. `noWaitAfter` is needed
  // because the message may come back at once, and waiting for it to vanish could block the test.
  await app.page.addLocatorHandler(later, () => later.click(), { noWaitAfter: true });
  await app.goOnline();
  await app.until(() => app.server.received.length === 1);

  await press(app, 'toolstab');
  await press(app, 'settingsbutton');
  await press(app, 'Advanced');
  await press(app, 'Reset Data');
  await press(app, /^reset data$/i);
  // A browser counts the room of deleted data as free only when the page has ended.
  await app.sees('Save Error');
  await app.killAndReopen();
  await press(app, 'maintenancetab');
  await press(app, 'All Open');
  await app.byID('list').getByRole('button').first().waitFor();
  // The browser's engine reports some failed writes a second time, to nobody.
  expect(app.errors.splice(0).filter(({ name }) => name !== 'QuotaExceededError')).toEqual([]);
});

/**
 * Bytes in one page of the database, and so the length of what `damage` overwrites.
 */
const PAGE = 4096;

/** On which page of the file a table begins. */
function rootOf(tableName: string, content: Buffer): number {
  const folder = mkdtempSync(join(tmpdir(), 'korvane-damage-'));
  // Without the log, which is empty.
  content.set([1, 1], 18);
  // The header of the copy now names the rollback journal instead of the write-ahead log, so
  // SQLite opens it without a second file at its side.
  writeFileSync(join(folder, 'copy.db'), content);
  const database = new Database(join(folder, 'copy.db'));
  const row = database.get('SELECT rootpage FROM sqlite_master WHERE name = ?', [tableName]);
  database.close();
  rmSync(folder, { recursive: true });
  // Pages count from 1. The table has to exist, as a missing row gives NaN.
  return Number(row?.rootpage);
}

/** Spoils the page of a database on which a table begins, or its first one. The app has ended before. */
async function damage(app: App, isIt: RegExp, tableName?: string): Promise<void> {
  // The browser's private file system belongs to the origin, so another page of it reaches the
  // files of the app.
  const page = await app.context.newPage();
  await page.goto('/received');
  // The files are told apart by their content: each begins with the path of the database it holds,
  // ended by a zero byte.
  const find = async (source: string) => {
    const folder = await (await navigator.storage.getDirectory()).getDirectoryHandle('expo-sqlite');
    const entries = folder as unknown as { values(): AsyncIterable<FileSystemFileHandle> };
    for await (const handle of entries.values()) {
      const file = await handle.getFile();
      const name = (await file.slice(0, 512).text()).split('\0', 1)[0]!;
      if (new RegExp(source).test(name)) return { handle, file };
    }
    throw new Error(`No file ${source}`);
  };
  // Functions reach the page as text and can't see this scope, so `find` is put on `window` for
  // both calls below.
  await page.evaluate(`window.find = ${String(find)}`);
  type Find = { find: typeof find };
  // What a page returns must be serialisable, so the bytes travel as base64.
  const base64 = await page.evaluate(async (source) => {
    const { file } = await (window as unknown as Find).find(source);
    const reader = new FileReader();
    // The first 4096 bytes hold the path and are not part of the database.
    reader.readAsDataURL(file.slice(4096));
    await new Promise((resolve) => (reader.onload = resolve));
    return String(reader.result).split(',')[1]!;
  }, isIt.source);
  const at = tableName ? rootOf(tableName, Buffer.from(base64, 'base64')) : 1;
  await page.evaluate(
    async ([source, position, size]) => {
      const { handle } = await (window as unknown as Find).find(source as string);
      // Without `keepExistingData` the file would start out empty, and everything but the spoiled
      // page would be lost too.
      const writable = await handle.createWritable({ keepExistingData: true });
      await writable.write({
        type: 'write',
        position: position as number,
        data: Uint8Array.from({ length: size as number }, () => 255),
      });
      await writable.close();
    },
    [isIt.source, 4096 + (at - 1) * PAGE, PAGE] as const,
  );
  await page.close();
}

appTest('damaged data are replaced, and what can be read of the unsent work goes up', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.goOffline();
  await ignoreWorkOrder(app);
  await press(app, 'toolstab');
  await pressLogout(app);
  await press(app, 'Logout');
  await app.byID('username').waitFor();
  await app.goOnline();
  // When somebody else signs in, the file is closed with all that it holds.
  await signIn(app, 'empty@sample.test');
  await hasAllData(app);
  await press(app, 'toolstab');
  await pressLogout(app);
  await app.byID('username').waitFor();
  await app.kill();

  const { userID } = app.server.accounts.byName('lead@sample.test')!;
  // The end of the pattern keeps out the log, whose path goes on with "-wal". One table is hit,
  // and the first page stays whole.
  await damage(app, new RegExp(`^/1001-${userID}\\.db$`), 'POST');
  await app.killAndReopen();
  await signIn(app, 'lead@sample.test');
  await app.sees(/data on this device are damaged/);
  await app.screenshot('damaged data');
  await hold(app.byID('splash'));
  await press(app, 'Logout');
  // The unsent change is still counted although the table is damaged.
  await app.sees(/You have 1 pending changes/);
  await press(app, 'Logout');
  await signIn(app, 'lead@sample.test');
  await press(app, 'Retry');
  await press(app, 'Begin Anew');
  await app.until(() => app.server.received.length === 1);
  expect(app.server.received).toMatchObject([{ entityType: 'WorkOrders' }]);

  await hasAllData(app);
  await press(app, 'toolstab');
  // The wait for the download comes first in the list, so it is already listening when the button
  // is pressed.
  const [setAside] = await Promise.all([app.page.waitForEvent('download'), press(app, 'Email Support')]);
  expect(setAside.suggestedFilename()).toMatch(`-1001-${userID}.db`);
  // `latin1` turns each byte into one character, so a binary file can be compared as text.
  expect(readFileSync(await setAside.path(), 'latin1')).toMatch(/^SQLite format 3/);
  await press(app, 'maintenancetab');
  await press(app, 'All Open');
  await app.byID('list').getByRole('button').first().waitFor();
});

appTest('when the list of sessions is damaged, people sign in again and find their work', async (app) => {
  await signIn(app, 'lead@sample.test');
  await hasAllData(app);
  await app.goOffline();
  await ignoreWorkOrder(app);
  await app.kill();
  await app.goOnline();
  // The log is spoiled too, because SQLite prefers pages found there to those in the main file.
  for (const file of [/^\/KorvaneMaster\.db$/, /^\/KorvaneMaster\.db-wal$/]) await damage(app, file);
  await app.killAndReopen();
  await signIn(app, 'lead@sample.test');
  // The change lies in the user's own database, so it outlasts the loss of the sessions and goes
  // up after the new sign-in.
  await app.until(() => app.server.received.length === 1);
});
