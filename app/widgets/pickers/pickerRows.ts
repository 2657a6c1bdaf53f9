import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { buildQuery, DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { type AnyFilter, Filter } from '@/KorvaneLib/Database/Filter';
import { inList } from '@/KorvaneLib/Database/fragments';
import type { Table } from '@/KorvaneLib/Database/Table';
import { containsText } from '@/KorvaneLib/Database/containsText';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import { comparable, keysOf, pushSelectionsToTop, type Selection } from './pushSelectionsToTop';
import { searchPickerRows } from './searchPickerRows';
import { type PickerEntry, SelectionListItem } from './SelectionListItem';

/** Where the rows of a picker come from: the first of `data`, `query` and the table that is there. */
export interface PickerSource {
  entityType?: Table | null;
  /** Narrows the table's rows. */
  filter?: AnyFilter | null;
  /** Each of its columns has a name of its own. */
  query?: Sql | null;
  data?: readonly AnyRow[] | null;
  /** Also rows that are deleted, and people who have left. Filters offer them, since old rows still have them. */
  offersGone?: boolean;
}

/** A picker as it was opened. */
export interface PickerOpening {
  source: PickerSource;
  /** What is chosen then. */
  selections: readonly Selection[];
  /** The key of one more row that the picker shows. */
  alsoID?: string;
}

/** A chosen entry with its row and table. Those that the caller passed at the opening come back as they were. */
export interface ChosenEntry extends PickerEntry {
  entity?: AnyRow;
  type?: Table | null;
}

/** What a picker shows when it opens. */
export interface FirstRows {
  rows: AnyRow[];
  /** False when there are more, among which a search must look. */
  areAll: boolean;
}

/** Rows that were read with a few columns of their table. */
const shortRows = new WeakSet<AnyRow>();

const keyOf = (table?: Table | null): string => table?.type.primaryKey ?? 'id';

/** Only what may be chosen for something new, beside what is chosen already: that can be kept. */
function offered({ entityType, offersGone }: PickerSource, chosenIDs: readonly string[]): Sql | null {
  const rule = offersGone ? null : entityType?.offeredRows();
  if (!rule) return null;
  return chosenIDs.length > 0
    ? rule.or([new Filter(keyOf(entityType), chosenIDs)]).queryString()
    : rule.queryString();
}

async function readRows(
  source: PickerSource,
  chosenIDs: readonly string[] = [],
  condition: Sql | null = null,
): Promise<AnyRow[]> {
  const { entityType, filter, query } = source;
  if (query?.sql.trim()) {
    // In its own order, which a statement around it keeps.
    const where = condition ? sql`WHERE ${condition}` : empty;
    return DatabaseBase.getData2(
      entityType?.tableName ?? 'a picker',
      sql`SELECT * FROM (${query}) ${where} LIMIT ${LIST_MAX_LIMIT}`,
    );
  }
  if (!entityType) throw new Error('A picker needs rows, a query or a table');
  const columns = SelectionListItem.columnsOf(entityType);
  const order = { terms: SelectionListItem.sortOrderTerms(entityType) ?? [] };
  // A search leaves few rows, and is asked first: nearly all rows are offered.
  const conditions = [condition, offered(source, chosenIDs)].filter((part) => part !== null);
  const all = conditions.length > 0 ? join(conditions, ' AND ') : null;
  const rows = await DatabaseBase.getData2<AnyRow>(
    entityType.tableName,
    buildQuery(entityType.tableName, columns, filter, order, LIST_MAX_LIMIT, all),
  );
  for (const row of rows) shortRows.add(row);
  return rows;
}

/** The first rows, and among them the chosen ones, which lead, and the one with `alsoID`. */
export async function readFirstRows({ source, selections, alsoID }: PickerOpening): Promise<FirstRows> {
  const { entityType, data } = source;
  if (data) return { rows: pushSelectionsToTop([...data], selections, entityType), areAll: true };
  const key = keyOf(entityType);
  const chosenIDs = [...keysOf(selections, entityType)].filter((id) => typeof id === 'string');
  const rows = await readRows(source, chosenIDs);
  const areAll = rows.length < LIST_MAX_LIMIT;
  const missing = keysOf(alsoID ? [...selections, alsoID] : selections, entityType);
  for (const row of rows) missing.delete(comparable(row[key]));
  const ids = [...missing].filter((id) => typeof id === 'string' || typeof id === 'number');
  if (!areAll && ids.length > 0 && key in rows[0]!) {
    rows.push(...(await readRows(source, chosenIDs, sql`${raw(key)} IN (${inList(ids)})`)));
  }
  return { rows: pushSelectionsToTop(rows, selections, entityType), areAll };
}

/** The first rows whose names contain the text, of all that there are; the chosen ones lead. */
export async function findRows(
  { source, selections }: PickerOpening,
  first: FirstRows,
  text: string,
): Promise<AnyRow[]> {
  const { entityType } = source;
  if (first.areAll || !text.trim()) return searchPickerRows(first.rows, text, entityType);
  const name = SelectionListItem.nameQuery(new Set(Object.keys(first.rows[0]!)), entityType);
  const rows = await readRows(source, [], containsText(name, text));
  const [key, chosen] = [keyOf(entityType), keysOf(selections, entityType)];
  const leading = first.rows.filter((row) => chosen.has(comparable(row[key])));
  const found = searchPickerRows(leading, text, entityType);
  return [...found, ...rows.filter((row) => !chosen.has(comparable(row[key])))].slice(0, LIST_MAX_LIMIT);
}

export function chosenEntry(row: AnyRow, table?: Table | null): ChosenEntry {
  return { ...SelectionListItem.listItemMapper(row, table), entity: row, type: table };
}

/** The entries as callers get them: those that were picked from the list with all columns of their rows. */
export async function completeEntries(
  entityType: Table | null | undefined,
  entries: readonly ChosenEntry[],
): Promise<ChosenEntry[]> {
  const isShort = ({ entity }: ChosenEntry) => entity !== undefined && shortRows.has(entity);
  const ids = entries.filter(isShort).map(({ id }) => id);
  if (!entityType || ids.length === 0) return [...entries];

  const { primaryKey } = entityType.type;
  const whole = await DatabaseBase.getData2<AnyRow>(
    entityType.tableName,
    sql`SELECT * FROM ${raw(entityType.tableName)} WHERE ${raw(primaryKey)} IN (${inList(ids)})`,
  );
  const byID = new Map(whole.map((row) => [row[primaryKey], row]));
  return entries.map((entry) => {
    const row = isShort(entry) && byID.get(entry.id);
    return row ? chosenEntry(row, entityType) : entry;
  });
}
