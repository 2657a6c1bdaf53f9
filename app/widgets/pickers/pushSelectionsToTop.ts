import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Table } from '@/KorvaneLib/Database/Table';

/** Whatever names a chosen row: an entry of a picker, a record with the table's key, or the bare key. */
export type Selection = AnyRow | string;

/** A choice may spell the id of its row in other letters. */
export const comparable = (key: unknown): unknown => (typeof key === 'string' ? key.toLowerCase() : key);

function moveToTop<Row>(rows: Row[], isChosen: (row: Row) => boolean): Row[] {
  const chosen = rows.filter(isChosen).reverse();
  if (chosen.length === 0) return rows;
  const others = rows.filter((row) => !isChosen(row));
  chosen.concat(others).forEach((row, index) => (rows[index] = row));
  return rows;
}

export function keysOf(selections: readonly Selection[], table?: Table | null): Set<unknown> {
  const key = table?.type.primaryKey ?? 'id';
  return new Set(
    selections.map((selection) =>
      comparable(typeof selection === 'string' ? selection : (selection.id ?? selection[key] ?? selection)),
    ),
  );
}

/** Moves the chosen rows to the top of the list, the last of them first. Gives the same list. */
export function pushSelectionsToTop<Row extends AnyRow>(
  rows: Row[],
  selections: readonly Selection[],
  table?: Table | null,
): Row[] {
  const key = table?.type.primaryKey ?? 'id';
  const keys = keysOf(selections, table);
  return moveToTop(rows, (row) => keys.has(comparable(row[key])));
}

/** The same, comparing what the key function gives for rows and selections. */
export function pushSelectionsToTopKeyExtractor<Row, Chosen = Row>(
  rows: Row[],
  selections: readonly Chosen[],
  keyExtractor: (item: Row | Chosen) => unknown,
): Row[] {
  const keys = new Set(selections.map((chosen) => comparable(keyExtractor(chosen))));
  return moveToTop(rows, (row) => keys.has(comparable(keyExtractor(row))));
}
