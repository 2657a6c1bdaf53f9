/*
 * Checks the table registry against its declarations and against a real database. The first test
 * compares names, columns and identifiers in memory; the next two open a database of their own,
 * use all tables in it and close it again. The last one looks tables up, with the alert mocked so
 * that its calls can be counted.
 */
import { showAutoDismissAlert } from '@/app/constants/alerts';
import { databaseService } from '@/platform/database';
import {
  getTableByEntityTypeID,
  getTableByEntityTypeIDWithError,
  getTableByModelObject,
  getTableByName,
  getTableBySourceName,
  PullToRefreshEntities,
  tables,
} from './registry';
import type { Table } from './Table';
import { types } from './types';

// Jest lifts this above the imports, so the registry gets the mock as well.
jest.mock('@/app/constants/alerts', () => ({ showAutoDismissAlert: jest.fn() }));

const allTables: Table[] = Object.values(tables);

test('every table stands under its own name, with its key first and no name twice', () => {
  expect(allTables.map((table) => table.tableName).sort()).toEqual(Object.keys(types).sort());
  for (const table of allTables) {
    expect(table.type).toBe(types[table.tableName as keyof typeof types]);
    expect(table.columns[0]).toBe(table.type.primaryKey);
    // SQLite ignores case in column names: "Url" and "url" would clash in one table.
    const names = table.columns.map((column) => column.toLowerCase());
    // The table's name is wrapped in on both sides so that a failure shows which table it was.
    expect({ [table.tableName]: names }).toEqual({ [table.tableName]: [...new Set(names)] });
  }
  for (const field of ['modelObject', 'postType', 'patchType', 'entityTypeID'] as const) {
    // Tables may lack any of these; only values that are present have to be unique, since a lookup
    // stops at the first match.
    const values = allTables
      .map((table) => table[field])
      .filter((value) => value !== null && value !== undefined);
    expect(values).toEqual([...new Set(values)]);
  }
});

test('a user database takes a new record of every table and sorts by its default order', async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'registry.db' });
  for (const table of allTables) {
    const record = await table.getNewRecord();
    await databaseService.saveEntities({ tableName: table.tableName, entities: [record] });
    // One row shows no order. What counts is that SQLite accepts the clause, and so knows the
    // columns in it.
    const order = table.type.defaultSort && ` ORDER BY ${table.type.defaultSort}`;
    const query = `SELECT * FROM "${table.tableName}"${order}`;
    const rows = await databaseService.getEntitiesByQuery({ tableName: table.tableName, query });
    expect(rows).toHaveLength(1);
    expect(Object.keys(rows[0] ?? {}).sort()).toEqual([...table.columns].sort());
    expect(rows[0]).toMatchObject({ [table.type.primaryKey]: table.getEntityID(record) });
  }
  await databaseService.closeDatabaseConnection({});
});

test('whoever watches a table hears of its writes, also where the store takes its rows', async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'watched.db' });
  const heard = new Set<string>();
  for (const { tableName, type } of allTables) type.changes.subscribe(() => heard.add(tableName));
  // No row is written here: `refresh` alone has to reach the subscribers.
  await Promise.all(allTables.map((table) => table.refresh('edit')));
  expect(allTables.filter(({ tableName }) => !heard.has(tableName))).toEqual([]);
  await databaseService.closeDatabaseConnection({});
});

test('tables are found by each of their names', () => {
  expect(getTableByName('Vendor')).toBe(tables.VenderTable);
  expect(getTableByName('VenderTable')).toBeUndefined();
  expect(getTableByModelObject('assets')).toBe(tables.Asset);
  expect(getTableBySourceName('Assets')).toBe(tables.Asset);
  expect(getTableBySourceName('assets')).toBeUndefined();
  expect(getTableByEntityTypeID(150)).toBe(tables.Asset);
  expect(getTableByEntityTypeIDWithError(2720)).toBe(tables.WorkOrders);
  // Has to come before the lookup of 810, because the mock keeps its calls.
  expect(showAutoDismissAlert).not.toHaveBeenCalled();
  expect(getTableByEntityTypeIDWithError(810)).toBeUndefined();
  expect(showAutoDismissAlert).toHaveBeenCalledWith('Unable to find table by entity type: 810');
  expect(PullToRefreshEntities.timerRelatedEntities.map((table) => table.modelObject)).toEqual([
    'timers',
    'timerTags',
    'timeEntryTimerTags',
    'timerAssociations',
  ]);
});
