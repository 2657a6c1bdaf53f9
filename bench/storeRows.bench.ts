import { sampleAccounts, tenants } from '@/devserver/people';
import { makeSample } from '@/devserver/sample';
import { largeSize } from '@/devserver/sample/Sample';
import '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import { createMarks } from '@/platform/syncAgent/marks';
import { BEGINNING } from '@/platform/syncAgent/marks';
import { QueuedEdits } from '@/platform/syncAgent/QueuedEdits';
import { SharedTransactions } from '@/platform/syncAgent/SharedTransactions';
import { storePage } from '@/platform/syncAgent/storePage';
import { pace } from '@/platform/transfer/pace';
import { watchTakenRows } from '@/platform/transfer/takenRows';
import { BareEngine, readInserts, readSchema, type Inserts } from './BareEngine';
import { compareMeasured, time } from './compare';

type Row = Record<string, unknown>;

const dbFileName = 'benchDownload.db';
const lists = ['assets', 'workOrders', 'tasks'] as const;
const pages: { list: string; rows: Row[] }[] = [];
const inserts: Inserts[] = [];
const limit = pace.coveredRows;
let schema = '';

const portions = <Item>(items: readonly Item[]): Item[][] =>
  Array.from({ length: Math.ceil(items.length / limit) }, (_, at) =>
    items.slice(at * limit, (at + 1) * limit),
  );

beforeAll(async () => {
  const users = sampleAccounts(true).filter((account) => account.shardIDs.includes(tenants.scale));
  const { shared } = makeSample(tenants.scale, largeSize, users);
  for (const list of lists) pages.push(...portions(shared[list] ?? []).map((rows) => ({ list, rows })));
  // The stored form of the same rows, for the bare engine.
  await storeByAgent();
  schema = await readSchema();
  for (const tableName of ['Asset', 'WorkOrders', 'Tasks']) {
    inserts.push(...portions((await readInserts(tableName)).rows).map((rows) => ({ tableName, rows })));
  }
});

async function storeByAgent(): Promise<number> {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName });
  await databaseService.createDatabaseIfNotExists({ dbFileName });
  await createMarks(databaseService);
  const tables = new Map(databaseService.schema.map((table) => [table.modelObject ?? '', table]));
  const edits = new QueuedEdits(databaseService.schema);
  const transactions = new SharedTransactions(databaseService.hold(), limit);
  const store = { transactions, tables, edits, signal: new AbortController().signal, limit };
  return time(async () => {
    for (const [index, { list, rows }] of pages.entries()) {
      const page = { lists: { [list]: rows }, next: String(index), mark: '' };
      await storePage(store, list, BEGINNING, page, watchTakenRows());
    }
  });
}

async function storeBare(): Promise<number> {
  const engine = new BareEngine(schema);
  const taken = await time(async () => {
    for (const page of inserts) engine.transaction(() => engine.insert(page));
  });
  engine.remove();
  return taken;
}

test('storing downloaded rows', () =>
  compareMeasured('Storing 100,000 downloaded rows', {
    ours: storeByAgent,
    bare: storeBare,
    goal: 1.3,
    rounds: 3,
  }));
