import { sampleAccounts, tenants } from '@/devserver/people';
import { makeSample } from '@/devserver/sample';
import { largeSize } from '@/devserver/sample/Sample';
import '@/KorvaneLib/Database/registry';
import { databaseService, deleteDatabaseFile, openDatabase, type Statement } from '@/platform/database';
import { createMarks } from '@/platform/syncAgent/marks';
import { BEGINNING } from '@/platform/syncAgent/marks';
import { QueuedEdits } from '@/platform/syncAgent/QueuedEdits';
import { SharedTransactions } from '@/platform/syncAgent/SharedTransactions';
import { storePage } from '@/platform/syncAgent/storePage';
import { pace } from '@/platform/transfer/pace';
import { watchTakenRows } from '@/platform/transfer/takenRows';
import { compare } from './compare';

type Row = Record<string, unknown>;

const dbFileName = 'benchDownload.db';
const lists = ['assets', 'workOrders', 'tasks'] as const;
const pages: { list: string; rows: Row[] }[] = [];
const inserts: Statement[][] = [];
let schema: Statement[] = [];

beforeAll(async () => {
  const users = sampleAccounts(true).filter((account) => account.shardIDs.includes(tenants.scale));
  const { shared } = makeSample(tenants.scale, largeSize, users);
  for (const list of lists) {
    const rows = shared[list] ?? [];
    for (let at = 0; at < rows.length; at += pace.rows)
      pages.push({ list, rows: rows.slice(at, at + pace.rows) });
  }
  // The stored form of the same rows, for the bare engine.
  await storeByAgent();
  for (const { list, rows } of pages) {
    const table = databaseService.schema.find((one) => one.modelObject === list)!;
    const names = table.columns.map((column) => `"${column.columnName}"`);
    const query = `SELECT * FROM "${table.tableName}" WHERE "${table.primaryKey}" IN (SELECT value FROM json_each(?))`;
    const values = [JSON.stringify(rows.map((row) => row[table.primaryKey]))];
    const stored = await databaseService.getEntitiesByQuery({ tableName: table.tableName, query, values });
    const sql = `INSERT INTO "${table.tableName}" (${names.join()}) VALUES (${names.map(() => '?').join()})`;
    inserts.push(
      stored.map((row) => ({ sql, values: table.columns.map((column) => row[column.columnName]!) })),
    );
  }
  const texts = await databaseService.getEntitiesByQuery({
    tableName: 'sqlite_master',
    query: `SELECT sql FROM sqlite_master WHERE sql IS NOT NULL AND name NOT LIKE 'sqlite%' ORDER BY type DESC`,
  });
  schema = texts.map((row) => ({ sql: String(row.sql) }));
});

async function storeByAgent(): Promise<void> {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName });
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  await createMarks(databaseService);
  const tables = new Map(databaseService.schema.map((table) => [table.modelObject ?? '', table]));
  const edits = new QueuedEdits(databaseService.schema);
  const transactions = new SharedTransactions(databaseService.hold(), pace.rows);
  const store = { transactions, tables, edits, signal: new AbortController().signal, limit: pace.rows };
  for (const [index, { list, rows }] of pages.entries()) {
    const page = { lists: { [list]: rows }, next: String(index), mark: '' };
    await storePage(store, list, BEGINNING, page, watchTakenRows());
  }
}

async function storeBare(): Promise<void> {
  await deleteDatabaseFile('bareDownload.db');
  const database = await openDatabase('bareDownload.db');
  await database.batch(schema);
  for (const batch of inserts) await database.batch(batch);
  await database.close();
}

test('storing downloaded rows', () =>
  compare('Storing 100,000 downloaded rows', { ours: storeByAgent, bare: storeBare, goal: 1.3, rounds: 3 }));
