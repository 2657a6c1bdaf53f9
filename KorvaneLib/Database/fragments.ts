import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import { matchesText } from './containsText';

/**
 * The inside of an IN list. One bound text carries all values, so thousands of them work as well as two. With the plus
 * sign a number finds itself in a text column, as a single bound value does.
 */
export function inList(values: readonly unknown[]): Sql {
  return sql`SELECT +value FROM json_each(${JSON.stringify(values)})`;
}

/** Like `inList`; an empty list becomes one that matches no identifier. */
export function reduceArray(values: readonly unknown[]): Sql {
  return inList(values.length > 0 ? values : ['']);
}

/** The inside of an IN list: the items of a column that keeps a list as text. Other text counts as no items. */
export function storedList(column: string): Sql {
  return raw(`SELECT value FROM json_each(CASE WHEN json_valid(${column}) THEN ${column} END)`);
}

/** Two texts with a dash between them, as names are put together; the dash only where both are there. */
export const joined = (first: string, second: string | false): string =>
  second
    ? `IFNULL(${first}, '') || CASE WHEN ${first} <> '' AND ${second} <> '' THEN ' - ' ELSE '' END || IFNULL(${second}, '')`
    : first;

/** What an employee or a user is called, by the alias of the row. Some have only one name. */
export const nameOf = (person: string): string =>
  `TRIM(IFNULL(${person}.firstName, '') || ' ' || IFNULL(${person}.lastName, ''))`;

/** The column holds the id of an entity of which a record waits for its upload. */
export function isQueued(column: string): Sql {
  return sql`${raw(column)} COLLATE NOCASE IN (SELECT entityID FROM POST UNION ALL SELECT entityID FROM PATCH)`;
}

/** Items as filter screens keep them. */
export type SelectedItems = readonly { id?: unknown }[] | null | undefined;

/** The picked ids as the inside of an IN list, or null when nothing is picked. */
export function reduceFilterToIds(items: SelectedItems): Sql | null {
  return items && items.length > 0 ? inList(items.map((item) => item.id ?? null)) : null;
}

/**
 * Whether the column, a list kept as text, holds the id: one that is given, or that of another column. `holdsID` asks the
 * same outside of SQL. A given id is joined in SQL: for a pattern that is bound whole, the engine compiles the statement
 * anew at every run.
 */
export const containsID = (column: string, id: string | Sql): Sql =>
  typeof id === 'string'
    ? sql`${raw(column)} LIKE '%' || ${id} || '%'`
    : sql`${id} COLLATE NOCASE IN (${storedList(column)})`;

/**
 * The column holds one of the picked ids, or, when not exact, contains one of them (columns that keep a list as
 * text). An empty selection matches no row.
 */
export function getFilterQueryBase(items: SelectedItems, column: string, exact = true): Sql {
  const key = raw(column);
  if (exact || !items || items.length === 0)
    return sql`${key} IN (${reduceFilterToIds(items) ?? raw('NULL')})`;
  return sql`(${join(
    items.map((item) => containsID(column, String(item.id ?? ''))),
    ' OR ',
  )})`;
}

/** The same behind an existing condition; nothing when nothing is picked. */
export function getFilterQuery(items: SelectedItems, column: string, exact = true): Sql {
  return items && items.length > 0 ? sql`AND ${getFilterQueryBase(items, column, exact)}` : empty;
}

/** An order term that puts rows with one of the given pairs of values first. */
export function getOrderByClauseMultipleIDs(
  columns: readonly [string, string],
  pairs: readonly (readonly [unknown, unknown])[] | null | undefined,
  prefix = '',
  suffix = '',
): Sql {
  if (!pairs || pairs.length === 0) return empty;
  const [first, second] = columns.map((column) => raw(column)) as [Sql, Sql];
  const conditions = pairs.map(([a, b]) => sql`(${first} = ${a} AND ${second} = ${b})`);
  return sql`${raw(prefix)} CASE WHEN ${join(conditions, ' OR ')} THEN 0 ELSE 1 END${raw(suffix)}`;
}

/**
 * Every word of the text (or any, when told so) occurs in one of the columns. Blank text gives nothing; a prefix
 * such as AND goes before the rest.
 */
export function getSearchStringQuery(
  searchText: string | null | undefined,
  alias: string,
  columns: readonly string[],
  prefix = '',
  anyWord = false,
): Sql {
  const text = searchText?.trim();
  if (!text || columns.length === 0) return empty;
  const keys = columns.map((column) => (alias ? `${alias}.${column}` : column));
  const words = text.split(' ');
  const groups = words.map(
    (word) =>
      sql`(${join(
        keys.map((key) => matchesText(key, word)),
        ' OR ',
      )})`,
  );
  const condition = anyWord ? sql`(${join(groups, ' OR ')})` : join(groups, ' AND ');
  return prefix ? sql`${raw(prefix)} ${condition}` : condition;
}

export interface JSONField {
  key: string;
  /** An expression over the statement's tables. */
  column: string | Sql;
  /** False for numbers and for JSON text that another expression built. */
  isString?: boolean;
  /** The value when the column is null; JSON null unless given. */
  default?: string | number | null;
}

/** An SQL expression that builds the text of one JSON object, so that a row can carry nested records. */
export function JSONQUERY(fields: readonly JSONField[]): Sql {
  const parts = fields.map((field, index) => {
    const name = `${index === 0 ? '{' : ','}${JSON.stringify(field.key)}:`;
    return sql`${raw(quoted(name))} || ${jsonValue(field)}`;
  });
  return parts.length === 0 ? sql`'{}'` : sql`(${join(parts, ' || ')} || '}')`;
}

/** Inside a grouped or nested statement: the text of a JSON list that holds each different record once. */
export function jsonList(record: Sql): Sql {
  return sql`'[' || IFNULL(GROUP_CONCAT(DISTINCT ${record}), '') || ']'`;
}

function jsonValue({ column, isString = true, default: fallback = null }: JSONField): Sql {
  const value = typeof column === 'string' ? raw(column) : column;
  if (!isString) return sql`IFNULL(${value}, ${raw(quoted(JSON.stringify(fallback)))})`;
  // Joining with empty text makes a number text and lets JSON text be escaped like any other.
  if (fallback === null) return sql`json_quote((${value}) || '')`;
  if (typeof fallback === 'string')
    return sql`json_quote(IFNULL((${value}) || '', ${raw(quoted(fallback))}))`;
  return sql`IFNULL(NULLIF(json_quote((${value}) || ''), 'null'), ${raw(String(fallback))})`;
}

/** A fixed text of our own as an SQL literal. */
function quoted(text: string): string {
  return `'${text.replaceAll("'", "''")}'`;
}
