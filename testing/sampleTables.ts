/*
 * Builds table schemas from a short notation, in which a column is a type's name or a pair of that
 * name and a default value.
 */
import type { ColumnSchema, SqlValue, TableSchema } from '@/platform/database/contract';

const types = {
  id: ['UNIQUEIDENTIFIER', 'TEXT'],
  text: ['TEXT', 'TEXT'],
  time: ['TIMESTAMP', 'TEXT'],
  whole: ['INTEGER', 'INTEGER'],
  real: ['REAL', 'REAL'],
  flag: ['BOOLEAN', 'INTEGER'],
  list: ['ARRAY', 'TEXT'],
} as const;

type Columns = Record<string, keyof typeof types | [type: keyof typeof types, defaultValue: SqlValue]>;

/** A table for tests; the first column is its key. */
export function table(tableName: string, columns: Columns, indexes: string[][] = []): TableSchema {
  // Entries keep the order in which the columns are written, which is what makes the first one the
  // key. `postID: 'id'` becomes a column of type `['UNIQUEIDENTIFIER', 'TEXT']` with null as its
  // default.
  const definitions = Object.entries(columns).map(([columnName, column]): ColumnSchema => {
    const [type, defaultValue] = typeof column === 'string' ? [column, null] : column;
    return { columnName, columnType: types[type], defaultValue };
  });
  return {
    tableName,
    primaryKey: definitions[0]!.columnName,
    modelObject: null,
    columns: definitions,
    indexes,
  };
}

const queue = { entityID: 'id', autoIncrementingRownumber: 'whole' } as const;
export const queues = [
  table('POST', { postID: 'id', ...queue }),
  table('PATCH', { patchID: 'time', ...queue }),
];
