import { sampleAccounts, tenants } from '@/devserver/people';
import { makeSample } from '@/devserver/sample';
import { smallSize } from '@/devserver/sample/Sample';
import { tables } from '@/KorvaneLib/Database/registry';
import type { Table } from '@/KorvaneLib/Database/Table';
import { databaseService } from '@/platform/database';
import { withDatabase } from '@/testing/withDatabase';
import { findRows, readFirstRows } from './pickerRows';
import { searchPickerRows } from './searchPickerRows';

withDatabase();

/** Both cases, accents, signs that mean something to the database, and names put together of two columns. */
const texts = [
  'a',
  'É',
  'Å',
  'ß',
  'x-101 - t',
  "r's ",
  ' se',
  '"',
  '%',
  '_',
  '*',
  '?',
  '[',
  '0–16',
  '-113',
  '0002',
];

test('a search of the database finds what a search of the names does, in every table that has names', async () => {
  const users = sampleAccounts(false).filter(({ shardIDs }) => shardIDs.includes(tenants.main));
  const { shared } = makeSample(tenants.main, { ...smallSize, workOrders: 20 }, users);
  for (const { tableName, modelObject } of databaseService.schema) {
    const entities = shared[modelObject as keyof typeof shared];
    if (entities) await databaseService.mergeEntities({ tableName, entities });
  }
  await tables.Tasks.saveData([{ taskID: 'nameless', taskExternalMessagingID: 100_002 }]);
  await tables.Location.saveData([{ locationID: 'pin', latitude: '47.5', longitude: '-113.5' }]);

  let finds = 0;
  for (const entityType of Object.values(tables) as unknown as Table[]) {
    const opening = { source: { entityType }, selections: [] };
    const first = await readFirstRows(opening);
    if (!entityType.type.displayName || first.rows.length === 0 || !first.areAll) continue;
    for (const text of texts) {
      const named = searchPickerRows(first.rows, text, entityType);
      const found = await findRows(opening, { ...first, areAll: false }, text);
      expect([entityType.tableName, text, found]).toEqual([entityType.tableName, text, named]);
      finds += found.length;
    }
  }
  expect(finds).toBeGreaterThan(300);
});
