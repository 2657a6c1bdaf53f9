import type { Connection } from './Connection';
import type { ColumnSchema, SqlValue, TableSchema } from './contract';
import { quote, QUEUE_NUMBER } from './schema';

const isSet = (value: unknown): boolean => value === 1 || value === '1' || value === true || value === 'true';

/** A value as the column keeps it. */
function stored(value: unknown, column: ColumnSchema): SqlValue {
  if (value === undefined) return null;
  if (column.columnType[0] === 'BOOLEAN') return isSet(value) ? 1 : 0;
  if (value === null || typeof value === 'string' || typeof value === 'number') return value;
  if (typeof value === 'boolean') return value ? 1 : 0;
  const text = JSON.stringify(value) ?? null;
  // Dates and their kin turn into one text, which is kept without its quotes.
  return text?.startsWith('"') ? (JSON.parse(text) as string) : text;
}

/** Writes these columns of each row: inserts the row, or updates the one with the same key in any letter case. */
async function storeColumns(
  connection: Connection,
  table: TableSchema,
  columns: readonly ColumnSchema[],
  rows: readonly Record<string, unknown>[],
): Promise<void> {
  const names = columns.map((column) => quote(column.columnName));
  const values = rows.map((row) => columns.map((column) => stored(row[column.columnName], column)));
  // One text carries all rows, whatever their number: binding values one by one costs more than writing them.
  await connection.run(
    `INSERT INTO ${quote(table.tableName)} (${names.join(', ')})
     SELECT ${names.map((_, index) => `value ->> ${index}`).join(', ')} FROM json_each(?) WHERE true
     ON CONFLICT DO UPDATE SET ${names.map((name) => `${name} = excluded.${name}`).join(', ')}`,
    [JSON.stringify(values)],
  );
}

const writable = (table: TableSchema) => table.columns.filter((column) => column.columnName !== QUEUE_NUMBER);

/** Every column of each row is written, a missing one as null. */
export async function saveRows(
  connection: Connection,
  table: TableSchema,
  rows: readonly object[],
): Promise<void> {
  if (rows.length === 0) return;
  await storeColumns(connection, table, writable(table), rows as readonly Record<string, unknown>[]);
}

/** Only the columns that a row has are written; a new row takes the defaults for the others. */
export async function mergeRows(
  connection: Connection,
  table: TableSchema,
  rows: readonly object[],
): Promise<void> {
  const columns = writable(table);
  let groups = new Map<string, { columns: ColumnSchema[]; rows: Record<string, unknown>[] }>();
  const keys = new Set<string>();
  const store = async () => {
    for (const group of groups.values()) await storeColumns(connection, table, group.columns, group.rows);
    groups = new Map();
    keys.clear();
  };

  for (const row of rows as readonly Record<string, unknown>[]) {
    // Rows are gathered by the columns they have. One that comes again must be written after its former self.
    const key = String(row[table.primaryKey]).toLowerCase();
    if (keys.has(key)) await store();
    keys.add(key);
    const given = columns.filter((column) => row[column.columnName] !== undefined);
    const form = given.map((column) => column.columnName).join();
    const group = groups.get(form);
    if (group) group.rows.push(row);
    else groups.set(form, { columns: given, rows: [row] });
  }
  await store();
}
