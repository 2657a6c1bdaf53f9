/*
 * Measures how long the app's storePage takes for the rows of a large first download, against one
 * ready-made INSERT for each page. The test makes the rows in Node, carries them into the page in
 * portions and runs prepareSides there, which cuts them into pages that both sides share. Each
 * side starts every round with a new database file and returns only the time spent on storing.
 */
import type { SQLiteStatement } from 'expo-sqlite';

import { sampleAccounts, tenants } from '@/devserver/people';
import { makeSample } from '@/devserver/sample';
import { largeSize } from '@/devserver/sample/Sample';
import type { App } from '@/e2e/appTest';
import type { DatabaseService } from '@/platform/database';
import type { QueuedEdits } from '@/platform/syncAgent/QueuedEdits';
import type { SharedTransactions } from '@/platform/syncAgent/SharedTransactions';
import type { storePage } from '@/platform/syncAgent/storePage';
import type { pace } from '@/platform/transfer/pace';
import type { watchTakenRows } from '@/platform/transfer/takenRows';
import { compareMeasured } from './compare';
import { openInside, sidesOf } from './insideApp';

type Row = Record<string, unknown>;

const PORTION = 2500;

function prepareSides(lists: Record<string, Row[]>): void {
  const { benchExport } = window;
  const database = benchExport<DatabaseService>('databaseService');
  const limit = benchExport<typeof pace>('pace').rows;
  const tables = new Map(database.schema.map((table) => [table.modelObject ?? '', table]));
  // The pages are as long as the app's own: with a limit of 1,000, a list of 2,500 rows gives
  // pages of 1,000, 1,000 and 500. An empty list gives none.
  const pages = Object.entries(lists).flatMap(([list, rows]) =>
    Array.from({ length: Math.ceil(rows.length / limit) }, (_, at) => ({
      list,
      rows: rows.slice(at * limit, (at + 1) * limit),
    })),
  );

  // The quickest way to the engine is one text for a page, here ready-made. Bound values take twice as long, and a
  // call for each row four times.
  const inserts = pages.map(({ list, rows }) => {
    const { tableName, columns } = tables.get(list)!;
    // A column that no row of the page fills is left out of the INSERT, so two pages of one list
    // may need different statements.
    const names = columns
      .map(({ columnName }) => columnName)
      .filter((name) => rows.some((row) => row[name] !== undefined));
    // The values of a row travel as an array in the order of the names, so `row ->> 0` is the
    // first column; a value that is undefined becomes null there. LIMIT -1 together with the outer
    // WHERE keeps SQLite from merging the subquery into the outer one, which would parse a row
    // again for each column.
    return {
      sql: `INSERT INTO "${tableName}" ("${names.join('", "')}") SELECT ${names.map((_, at) => `row ->> ${at}`).join()}
        FROM (SELECT jsonb(value) AS row FROM json_each(?) LIMIT -1) WHERE true`,
      text: JSON.stringify(rows.map((row) => names.map((name) => row[name]))),
    };
  });

  const dbFileName = 'benchDownload.db';
  async function openNewFile(): Promise<void> {
    // The connection has to be closed before its file is deleted.
    await database.closeDatabaseConnection({});
    await database.deleteDatabase({ dbFileName });
    await database.createDatabaseIfNotExists({ dbFileName });
  }

  window.benchSides = {
    async ours() {
      await openNewFile();
      const edits = new (benchExport<typeof QueuedEdits>('QueuedEdits'))(database.schema);
      const Transactions = benchExport<typeof SharedTransactions>('SharedTransactions');
      const transactions = new Transactions(database.hold());
      const store = { transactions, tables, edits, hasOutdated: false };
      const storeOne = benchExport<typeof storePage>('storePage');
      const taken = benchExport<typeof watchTakenRows>('watchTakenRows')();
      const start = performance.now();
      for (const [index, { list, rows }] of pages.entries()) {
        // The index runs on across the lists, so only the very first page has no `after`. The
        // third page of all gets '2', both as `after` and as `next`.
        await storeOne(
          store,
          list,
          { since: null, after: index === 0 ? null : String(index) },
          { lists: { [list]: rows }, next: String(index), mark: '' },
          taken,
        );
      }
      return performance.now() - start;
    },
    async bare() {
      await openNewFile();
      const engine = await window.benchEngine();
      const statements: Record<string, SQLiteStatement> = {};
      // Pages with the same text share one statement, and all are prepared before the clock
      // starts.
      for (const { sql } of inserts) statements[sql] ??= await engine.prepareAsync(sql);
      const start = performance.now();
      for (const { sql, text } of inserts) await statements[sql]!.executeAsync(text);
      const milliseconds = performance.now() - start;
      // Finalized in every round, because the next one closes the database and deletes its file.
      for (const statement of Object.values(statements)) await statement.finalizeAsync();
      return milliseconds;
    },
  };
}

let app: App;
afterAll(() => app.close());

test('storing downloaded rows', async () => {
  const users = sampleAccounts(true).filter((account) => account.shardIDs.includes(tenants.scale));
  const { assets, workOrders, tasks } = makeSample(tenants.scale, largeSize, users).shared;
  app = await openInside('tech@sample.test', false);
  // All rows are more than one message to the browser may hold.
  const lists = await app.page.evaluateHandle((): Record<string, Row[]> => ({}));
  for (const [list, rows = []] of Object.entries({ assets, workOrders, tasks })) {
    for (let at = 0; at < rows.length; at += PORTION) {
      const text = JSON.stringify(rows.slice(at, at + PORTION));
      // The rows gather in an object that stays in the page, and only its handle is held here.
      // Portions also keep the spread into push at no more than 2,500 arguments.
      await lists.evaluate((all, more) => void (all[more.list] ??= []).push(...JSON.parse(more.text)), {
        list,
        text,
      });
    }
  }
  // The handle arrives in prepareSides as the object itself, so the rows are not sent a second
  // time.
  await lists.evaluate(prepareSides);
  await compareMeasured('Storing 100,000 downloaded rows', { ...sidesOf(app), goal: 1.3, rounds: 3 });
});
