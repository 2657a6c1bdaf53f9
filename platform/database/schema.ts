import { OWN_TABLES, KNOWN_LISTS, oweStatement } from './ownTables';
import type { Connection } from './Connection';
import type { ColumnSchema, SqlValue, TableSchema } from './contract';

export const quote = (name: string): string => `"${name.replaceAll('"', '""')}"`;

/** The place of a change record in its queue: the engine fills it, rising, and never gives a number twice. */
export const QUEUE_NUMBER = 'autoIncrementingRownumber';

function literal(value: SqlValue): string {
  if (value === null) return 'NULL';
  return typeof value === 'number' ? String(value) : `'${value.replaceAll("'", "''")}'`;
}

/** A row and those that name it may spell its id in different letters, so these columns compare without regard to them. */
const holdsID = ({ columnName, columnType: [logical, storage] }: ColumnSchema): boolean =>
  storage === 'TEXT' && (logical === 'UNIQUEIDENTIFIER' || columnName.endsWith('ID'));

function columnText(table: TableSchema, column: ColumnSchema): string {
  if (column.columnName === QUEUE_NUMBER) return `${quote(QUEUE_NUMBER)} INTEGER PRIMARY KEY AUTOINCREMENT`;
  const start = `${quote(column.columnName)} ${column.columnType[1]}${holdsID(column) ? ' COLLATE NOCASE' : ''}`;
  // New records leave many columns empty that the server always fills, so only the key must be there.
  if (column.columnName === table.primaryKey) return `${start} NOT NULL`;
  return column.defaultValue === null ? start : `${start} DEFAULT ${literal(column.defaultValue)}`;
}

/** A column, perhaps with its collation; or an expression, which stands as it is. */
function indexTerm(term: string): string {
  if (term.includes('(')) return term;
  const [column = '', ...collation] = term.split(' ');
  return [quote(column), ...collation].join(' ');
}

function indexTexts(table: TableSchema): string[] {
  const index = (kind: string, name: string, terms: string) =>
    `CREATE ${kind} IF NOT EXISTS ${quote(`${table.tableName}_${name}`)} ON ${quote(table.tableName)} (${terms})`;
  const key = quote(table.primaryKey);
  return [
    index('UNIQUE INDEX', 'key', `${key} COLLATE NOCASE`),
    ...table.indexes.map((columns) => index('INDEX', columns.join('_'), columns.map(indexTerm).join(', '))),
    ...(table.sparseIndexes ?? []).map(
      (column) => `${index('INDEX', `with_${column}`, quote(column))} WHERE ${quote(column)} IS NOT NULL`,
    ),
  ];
}

const creationText = (name: string, table: TableSchema): string =>
  `CREATE TABLE ${quote(name)} (${table.columns.map((column) => columnText(table, column)).join(', ')})`;

/** What a copy has written there must not take the last room of a full phone, since the next edits need some. */
const EMPTY_LOG = 'PRAGMA wal_checkpoint(TRUNCATE)';

/**
 * Files of older apps have tables that compare ids letter by letter: each is copied, with its indexes, into one that
 * doesn't. False when a full phone has no room for that: the next start goes on with those that are left. The queues keep
 * theirs, with the numbers that they have given out.
 */
async function renewOldTables(connection: Connection, schema: readonly TableSchema[]): Promise<boolean> {
  const stored = await connection.all(`SELECT name, sql FROM sqlite_master WHERE type = 'table'`);
  const texts = new Map(stored.map(({ name, sql }) => [String(name), String(sql)]));
  const isOld = (table: TableSchema) =>
    table.columns.every(({ columnName }) => columnName !== QUEUE_NUMBER) &&
    table.columns.some(
      (column) => holdsID(column) && !texts.get(table.tableName)?.includes(columnText(table, column)),
    );
  for (const table of schema.filter(isOld)) {
    const [name, copy] = [quote(table.tableName), `new ${table.tableName}`];
    const names = table.columns.map(({ columnName }) => quote(columnName)).join(', ');
    const steps = [
      'BEGIN IMMEDIATE',
      creationText(copy, table),
      `INSERT INTO ${quote(copy)} (${names}) SELECT ${names} FROM ${name}`,
      `DROP TABLE ${name}`,
      `ALTER TABLE ${quote(copy)} RENAME TO ${name}`,
      ...indexTexts(table),
      'COMMIT',
      EMPTY_LOG,
    ];
    try {
      await connection.script(steps.join(';\n'));
    } catch {
      await connection.script('ROLLBACK').catch(() => undefined);
      await connection.script(EMPTY_LOG).catch(() => undefined);
      return false;
    }
  }
  return true;
}

/** A number for PRAGMA user_version that changes with the schema, so that an unchanged one is seen at once. */
function fingerprint(statements: readonly string[]): number {
  let hash = 17;
  for (const text of statements) {
    for (let at = 0; at < text.length; at += 1) hash = (Math.imul(hash, 31) + text.charCodeAt(at)) | 0;
  }
  return hash & 0x7fffffff || 1;
}

/**
 * Brings the open file up to date. True when a file that held tables got a new table or column:
 * it lacks their data then, and all lists are owed. A new file or a new index doesn't count.
 */
export async function updateSchema(connection: Connection, schema: readonly TableSchema[]): Promise<boolean> {
  const creations = schema.map((table) => creationText(table.tableName, table));
  const indexes = schema.flatMap(indexTexts);
  const version = fingerprint([...creations, ...indexes, ...OWN_TABLES]);
  const stored = await connection.first('PRAGMA user_version');
  if (stored?.user_version === version) return false;

  const present = new Map<string, Set<string>>();
  for (const row of await connection.all(
    `SELECT tables.name AS tableName, columns.name AS columnName
     FROM sqlite_master AS tables, pragma_table_info(tables.name) AS columns
     WHERE tables.type = 'table' AND tables.name NOT LIKE 'sqlite\\_%' ESCAPE '\\'`,
  )) {
    const tableName = String(row.tableName).toLowerCase();
    if (!present.has(tableName)) present.set(tableName, new Set());
    present.get(tableName)?.add(String(row.columnName).toLowerCase());
  }

  const changes = schema.map((table, index) => {
    const columns = present.get(table.tableName.toLowerCase());
    if (!columns) return creations.slice(index, index + 1);
    return table.columns
      .filter((column) => !columns.has(column.columnName.toLowerCase()))
      .map((column) => `ALTER TABLE ${quote(table.tableName)} ADD COLUMN ${columnText(table, column)}`);
  });
  // What the server doesn't fill lacks nothing.
  const gains =
    present.size > 0 && schema.some((table, index) => table.modelObject && changes[index]!.length > 0);
  const newLists = schema
    .filter(({ tableName, modelObject }) => modelObject && !present.has(tableName.toLowerCase()))
    .map(({ modelObject }) => `SELECT ${literal(modelObject)}`);
  const debts = gains ? [oweStatement([KNOWN_LISTS, ...newLists].join(' UNION '))] : [];
  const statements = [...changes.flat(), ...indexes, ...OWN_TABLES, ...debts];
  try {
    await connection.script(`BEGIN IMMEDIATE;\n${statements.join(';\n')};\nCOMMIT;`);
  } catch (error) {
    await connection.script('ROLLBACK').catch(() => undefined);
    throw error;
  }
  if (await renewOldTables(connection, schema)) await connection.script(`PRAGMA user_version = ${version}`);
  return gains;
}
