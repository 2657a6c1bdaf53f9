import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { DatabaseBase } from '@/KorvaneLib/Database/DatabaseBase';
import { Filter, type AnyFilter } from '@/KorvaneLib/Database/Filter';
import { inList } from '@/KorvaneLib/Database/fragments';
import type { Table } from '@/KorvaneLib/Database/Table';
import { raw, sql, type Sql } from '@/platform/database/sql';
import { keysOf, pushSelectionsToTop, type Selection } from './pushSelectionsToTop';
import { type PickerEntry, SelectionListItem } from './SelectionListItem';

/** Where the rows of a picker come from: the first of `data`, `query` and the table that is there. */
export interface PickerSource {
  entityType?: Table | null;
  /** Narrows the table's rows. */
  filter?: AnyFilter | null;
  query?: Sql | null;
  data?: readonly AnyRow[] | null;
}

/** A chosen entry with its row and table. Those that the caller passed at the opening come back as they were. */
export interface ChosenEntry extends PickerEntry {
  entity?: AnyRow;
  type?: Table | null;
}

const readsTable = ({ data, query }: PickerSource): boolean => !data && !query?.sql.trim();

async function readSource(
  { entityType, filter, query, data }: PickerSource,
  limit?: number,
): Promise<AnyRow[]> {
  if (data) return [...data];
  if (query?.sql.trim()) return DatabaseBase.getData2(entityType?.tableName ?? 'a picker', query);
  if (!entityType) throw new Error('A picker needs rows, a query or a table');
  return DatabaseBase.getFilteredData({
    table: entityType,
    // A search reads all rows, so only the columns that the list shows.
    columns: SelectionListItem.columnsOf(entityType),
    filter,
    orderBy: { terms: SelectionListItem.sortOrderTerms(entityType) ?? [] },
    limit,
  });
}

/** All rows, the chosen ones first. */
export async function readPickerRows(
  source: PickerSource,
  selections: readonly Selection[],
): Promise<AnyRow[]> {
  const rows = await readSource(source);
  return selections.length > 0 ? pushSelectionsToTop(rows, selections, source.entityType) : rows;
}

/** What a picker shows when it opens. */
export interface FirstRows {
  rows: AnyRow[];
  /** False when the table has more, which a search must read. */
  areAll: boolean;
}

/** As `readPickerRows`, but of a long table only the first rows, the chosen ones and the one with `alsoID`. */
export async function readFirstRows(
  source: PickerSource,
  selections: readonly Selection[],
  alsoID?: string,
): Promise<FirstRows> {
  const { entityType, filter } = source;
  if (!entityType || !readsTable(source))
    return { rows: await readPickerRows(source, selections), areAll: true };
  const key = entityType.type.primaryKey;
  const rows = await readSource(source, LIST_MAX_LIMIT);
  const areAll = rows.length < LIST_MAX_LIMIT;
  const missing = keysOf(alsoID ? [...selections, alsoID] : selections, entityType);
  for (const row of rows) missing.delete(row[key]);
  if (!areAll && missing.size > 0) {
    const byKey = new Filter(
      key,
      [...missing].filter((id) => typeof id === 'string' || typeof id === 'number'),
    );
    rows.push(...(await readSource({ entityType, filter: byKey.and(filter ? [filter] : []) })));
  }
  return { rows: pushSelectionsToTop(rows, selections, entityType), areAll };
}

export function chosenEntry(row: AnyRow, table?: Table | null): ChosenEntry {
  return { ...SelectionListItem.listItemMapper(row, table), entity: row, type: table };
}

/** The entries as callers get them: those that were picked from the list with all columns of their rows. */
export async function completeEntries(
  source: PickerSource,
  rows: readonly AnyRow[],
  entries: readonly ChosenEntry[],
): Promise<ChosenEntry[]> {
  const { entityType } = source;
  const listed = new Set(rows);
  const isShort = ({ entity }: ChosenEntry) => entity !== undefined && listed.has(entity);
  const ids = entries.filter(isShort).map(({ id }) => id);
  if (!entityType || !readsTable(source) || ids.length === 0) return [...entries];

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
