/*
 * Takes a user database and then a plain one through their whole life in a single test, whose
 * steps build on each other: schema, file, rows, closing, listing, deletion. The helper turns
 * short tuples into the full table schema, and the expected row shows how differently typed values
 * are stored.
 */
import type { ColumnSchema, SqlValue, TableSchema } from './contract';
import { databaseService, deleteDatabaseFile, openDatabase } from './index';

type Column = [name: string, logical: string, storage: string, defaultValue?: SqlValue];

/**
 * The first column becomes the key, and a column without a fourth entry defaults to null.
 */
const table = (tableName: string, columns: Column[], indexes: string[][] = []): TableSchema => ({
  tableName,
  primaryKey: (columns[0] as Column)[0],
  modelObject: null,
  columns: columns.map(([columnName, logical, storage, defaultValue = null]): ColumnSchema => ({
    columnName,
    columnType: [logical, storage],
    defaultValue,
  })),
  indexes,
});

const asset = table(
  'Asset',
  [
    ['assetID', 'UNIQUEIDENTIFIER', 'TEXT'],
    ['order', 'INTEGER', 'INTEGER'],
    ['price', 'REAL', 'REAL'],
    ['name', 'TEXT', 'TEXT', "it's new"],
    ['deleted', 'BOOLEAN', 'INTEGER', 0],
    ['tags', 'ARRAY', 'TEXT'],
    ['modDate', 'TIMESTAMP', 'TEXT'],
  ],
  [['order']],
);

test('saves and reads', async () => {
  databaseService.setSchema([asset]);
  // False because the file is new: only an existing one that gains a table or column gives true.
  expect(await databaseService.createDatabaseIfNotExists({ dbFileName: 'a.db' })).toBe(false);
  await databaseService.saveEntities({
    tableName: 'Asset',
    entities: [
      { assetID: 'A', order: 1, price: 1.5, deleted: 'true', tags: ['x'], modDate: 1709650000000, no: 1 },
    ],
  });
  // The missing `name` comes back as null, not as its default, 'true' as 1, the number in
  // `modDate` as text, and `no` is dropped.
  expect(
    await databaseService.getEntitiesByQuery({
      tableName: 'Asset',
      query: 'SELECT * FROM Asset WHERE price > ?',
      values: [1],
    }),
  ).toEqual([
    { assetID: 'A', order: 1, price: 1.5, name: null, deleted: 1, tags: '["x"]', modDate: '1709650000000' },
  ]);
  await databaseService.closeDatabaseConnection({});
  expect(await databaseService.getDBList()).toEqual(['a.db']);
  await databaseService.deleteDatabase({ dbFileName: 'a.db' });
  const master = await openDatabase('m.db');
  await master.batch([{ sql: 'CREATE TABLE t (a)' }, { sql: 'PRAGMA user_version = 3' }]);
  expect(await master.getVersion()).toBe(3);
  await master.close();
  await deleteDatabaseFile('m.db');
});
