import type { SqlStatement } from './Connection';
import type { ColumnSchema, TableSchema } from './contract';
import { quote, QUEUE_NUMBER } from './schema';

const isSet = (value: unknown): boolean => value === 1 || value === '1' || value === true || value === 'true';

/** A value as the column keeps it. What is neither text nor number yet becomes one on its way through the engine. */
function stored(value: unknown, column: ColumnSchema): unknown {
  if (value === undefined) return null;
  if (column.columnType[0] === 'BOOLEAN') return isSet(value) ? 1 : 0;
  return typeof value === 'object' && value !== null && Array.isArray(value) ? JSON.stringify(value) : value;
}

/** Writes these columns of each row: inserts the row, or updates the one with the same key in any letter case. */
function storeColumns(
  table: TableSchema,
  columns: readonly ColumnSchema[],
  rows: readonly Record<string, unknown>[],
): SqlStatement {
  const names = columns.map((column) => quote(column.columnName));
  const values = rows.map((row) => columns.map((column) => stored(row[column.columnName], column)));
  return {
    // One text carries all rows, since on the way to the engine each bound value costs more than its writing. The
    // limit keeps the engine from parsing a row again for every column.
    sql: `INSERT INTO ${quote(table.tableName)} (${names.join(', ')})
      SELECT ${names.map((_, index) => `row ->> ${index}`).join(', ')}
      FROM (SELECT jsonb(value) AS row FROM json_each(?) LIMIT -1)
      WHERE true
      ON CONFLICT DO UPDATE SET ${names.map((name) => `${name} = excluded.${name}`).join(', ')}`,
    values: [JSON.stringify(values)],
  };
}

const writable = (table: TableSchema) => table.columns.filter((column) => column.columnName !== QUEUE_NUMBER);

/** Every column of each row is written, a missing one as null. */
export function saveRows(table: TableSchema, rows: readonly object[]): SqlStatement[] {
  if (rows.length === 0) return [];
  return [storeColumns(table, writable(table), rows as readonly Record<string, unknown>[])];
}

interface Group {
  columns: ColumnSchema[];
  rows: Record<string, unknown>[];
}

/** Only the columns that a row has are written; a new row takes the defaults for the others. */
export function mergeRows(table: TableSchema, rows: readonly object[]): SqlStatement[] {
  const columns = writable(table);
  const statements: SqlStatement[] = [];
  const groups = new Map<string, Group>();
  let form: boolean[] = [];
  let group: Group | undefined;
  const keys = new Set<string>();
  const finishGroups = () => {
    for (const one of groups.values()) statements.push(storeColumns(table, one.columns, one.rows));
    groups.clear();
    keys.clear();
  };

  for (const row of rows as readonly Record<string, unknown>[]) {
    // Rows are gathered by the columns they have. One that comes again must be written after its former self.
    const key = String(row[table.primaryKey]).toLowerCase();
    if (keys.has(key)) finishGroups();
    keys.add(key);
    const has = (column: ColumnSchema) => row[column.columnName] !== undefined;
    // Most rows have the form of the one before.
    if (groups.size === 0 || columns.some((column, at) => has(column) !== form[at])) {
      form = columns.map(has);
      group = groups.get(form.join()) ?? { columns: columns.filter(has), rows: [] };
      groups.set(form.join(), group);
    }
    group?.rows.push(row);
  }
  finishGroups();
  return statements;
}
