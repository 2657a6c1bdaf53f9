import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Table } from '@/KorvaneLib/Database/Table';
import { SelectionListItem } from './SelectionListItem';

const namesOfRows = new WeakMap<readonly AnyRow[], string[]>();

/** Naming thousands of rows takes longer than searching them: once for each list is enough. */
function namesOf(rows: readonly AnyRow[], table?: Table | null): string[] {
  const known = namesOfRows.get(rows);
  if (known) return known;
  const names = rows.map((row) => (SelectionListItem.listItemMapper(row, table).name ?? '').toLowerCase());
  namesOfRows.set(rows, names);
  return names;
}

/** The first rows whose names contain the text, of these. Blanks around it count, unless it is blank. */
export function searchPickerRows(rows: readonly AnyRow[], text: string, table?: Table | null): AnyRow[] {
  if (!text.trim()) return rows.slice(0, LIST_MAX_LIMIT);
  const wanted = text.toLowerCase();
  const names = namesOf(rows, table);
  return rows.filter((_row, index) => names[index]!.includes(wanted)).slice(0, LIST_MAX_LIMIT);
}
