import type { SqlStatement } from './Connection';
import type { ColumnSchema, SqlValue, StoredRow, TableSchema } from './contract';
import { quote, QUEUE_NUMBER } from './schema';

type Row = Record<string, unknown>;

const NUMBER = /^-?\d+(\.\d+)?$/;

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
  rows: readonly Row[],
): SqlStatement {
  const names = columns.map((column) => quote(column.columnName));
  const valuesOf = (row: Row, wanted: readonly ColumnSchema[]) =>
    wanted.map((column) => stored(row[column.columnName], column));
  // Many columns hold the same in all rows, mostly nothing. Their value is sent and unpacked once.
  const first = valuesOf(rows[0]!, columns);
  const varying = columns.filter((column, at) =>
    rows.some((row) => stored(row[column.columnName], column) !== first[at]),
  );
  const sources = columns.map((column, at) =>
    varying.includes(column) ? `row ->> '$[${varying.indexOf(column)}]'` : `?2 ->> ${at}`,
  );
  return {
    // One text carries all rows, since on the way to the engine each bound value costs more than its writing. The
    // limit keeps the engine from parsing a row again for every column; the condition names the second value even
    // when no column does.
    sql: `INSERT INTO ${quote(table.tableName)} (${names.join(', ')})
      SELECT ${sources.join(', ')}
      FROM (SELECT jsonb(value) AS row FROM json_each(?1) LIMIT -1)
      WHERE ?2 IS NOT NULL
      ON CONFLICT DO UPDATE SET ${names.map((name) => `${name} = excluded.${name}`).join(', ')}`,
    values: [JSON.stringify(rows.map((row) => valuesOf(row, varying))), JSON.stringify(first)],
  };
}

const writable = (table: TableSchema) => table.columns.filter((column) => column.columnName !== QUEUE_NUMBER);

/** Every column of each row is written, a missing one as null. */
export function saveRows(table: TableSchema, rows: readonly object[]): SqlStatement[] {
  if (rows.length === 0) return [];
  return [storeColumns(table, writable(table), rows as readonly Row[])];
}

/** What the engine makes of a value that `storeColumns` sends to this column. */
function asKept(value: unknown, { columnType: [, storage] }: ColumnSchema): SqlValue {
  const [sent] = JSON.parse(JSON.stringify([value])) as [SqlValue | boolean | object];
  if (sent === null) return null;
  if (typeof sent === 'object') return JSON.stringify(sent);
  if (typeof sent === 'string') return storage !== 'TEXT' && NUMBER.test(sent) ? Number(sent) : sent;
  return storage === 'TEXT' ? String(Number(sent)) : Number(sent);
}

/**
 * Ends as `saveRows` does, but leaves alone the columns that hold their value already, and so their indexes. `after`
 * spares reading the row again.
 */
export function changeRow(
  table: TableSchema,
  before: StoredRow,
  row: object,
): { statements: SqlStatement[]; after: StoredRow } {
  const changes: StoredRow = {};
  for (const column of writable(table)) {
    const value = stored((row as Row)[column.columnName], column);
    if (value !== before[column.columnName]) changes[column.columnName] = asKept(value, column);
  }
  const names = Object.keys(changes);
  const update = {
    sql: `UPDATE ${quote(table.tableName)} SET ${names.map((name) => `${quote(name)} = ?`).join(', ')}
      WHERE ${quote(table.primaryKey)} = ? COLLATE NOCASE`,
    values: [...Object.values(changes), before[table.primaryKey] ?? null],
  };
  return { statements: names.length > 0 ? [update] : [], after: { ...before, ...changes } };
}

interface Group {
  columns: ColumnSchema[];
  rows: Row[];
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

  for (const row of rows as readonly Row[]) {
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
