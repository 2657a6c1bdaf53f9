/*
 * Holds the two ways a picker searches against each other, and checks which rows it offers. The
 * first test fills the database with sample rows and asks findRows and searchPickerRows for the
 * same texts in one table after another; both must give the same rows in the same order. The
 * second saves live and gone rows side by side and reads them through readFirstRows with different
 * choices. Both work on the database that withDatabase provides.
 */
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
  // Neither row gets a name here, only a number or coordinates. The texts '0002' and '-113' are
  // parts of these values: 100002 ends in the one, and -113.5 begins with the other.
  await tables.Tasks.saveData([{ taskID: 'nameless', taskExternalMessagingID: 100_002 }]);
  await tables.Location.saveData([{ locationID: 'pin', latitude: '47.5', longitude: '-113.5' }]);

  let finds = 0;
  for (const entityType of Object.values(tables) as unknown as Table[]) {
    const opening = { source: { entityType }, selections: [] };
    const first = await readFirstRows(opening);
    // The comparison is fair only when the first rows are the whole table, since searchPickerRows
    // sees no others.
    if (!entityType.type.displayName || first.rows.length === 0 || !first.areAll) continue;
    for (const text of texts) {
      const named = searchPickerRows(first.rows, text, entityType);
      // With areAll left true, findRows would hand over to searchPickerRows and the test would
      // compare that function with itself. False sends the text to the database.
      const found = await findRows(opening, { ...first, areAll: false }, text);
      // Table and text stand on both sides only so that a failure shows which pair differed.
      expect([entityType.tableName, text, found]).toEqual([entityType.tableName, text, named]);
      finds += found.length;
    }
  }
  // Keeps the test from passing when the loop skips its tables or the texts match next to nothing.
  expect(finds).toBeGreaterThan(300);
});

test('what is deleted, and who has left, is offered to filters alone, and stays where it was chosen', async () => {
  const { AssetMake, Employee, Location, Region } = tables;
  await Region.saveData([
    { regionID: 'north', name: 'North' },
    { regionID: 'old', name: 'Old region', deleted: 1 },
  ]);
  await Employee.saveData([
    { employeeID: 'ana', firstName: 'Ana', lastName: 'Ortiz', active: 1 },
    { employeeID: 'left', firstName: 'Lee', lastName: 'Left', active: 0 },
  ]);
  await Location.saveData([
    { locationID: 'yard', name: 'Yard' },
    { locationID: 'sold', name: 'Sold yard', isDeleted: 1 },
  ]);
  // Rows of the device's own making have no flag.
  await AssetMake.saveData([
    { assetMakeID: 'atlas', name: 'Atlas', deleted: null },
    { assetMakeID: 'gone', name: 'Gone', deleted: 1 },
  ]);
  const offered = async (entityType: unknown, selections: string[] = [], offersGone = false) => {
    const table = entityType as Table;
    const { rows } = await readFirstRows({ source: { entityType: table, offersGone }, selections });
    return rows.map((row) => table.getEntityID(row));
  };
  for (const [table, live, gone] of [
    [Region, 'north', 'old'],
    [Employee, 'ana', 'left'],
    [Location, 'yard', 'sold'],
    [AssetMake, 'atlas', 'gone'],
  ] as const) {
    expect(await offered(table)).toEqual([live]);
    // The choice is spelled in capitals on purpose: keysOf turns 'OLD' into 'old', so the gone row
    // is let through beside the live one and then moved to the top.
    expect(await offered(table, [gone.toUpperCase()])).toEqual([gone, live]);
    // Sorted on both sides, because only the presence of both rows matters here.
    expect((await offered(table, [], true)).sort()).toEqual([live, gone].sort());
    expect(await table.getSelectionListItems()).toHaveLength(1);
  }
});
