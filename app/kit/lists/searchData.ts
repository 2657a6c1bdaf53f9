import { LIST_MAX_LIMIT } from '@/app/constants/limits';

/** The rows that hold every word of the text, each in any of the fields. With the cap flag only as many as a list shows. */
export function searchData<Row extends object>(
  text: string,
  rows: readonly Row[],
  fields: readonly (keyof Row)[],
  isCapped = true,
): Row[] {
  const words = text.toLowerCase().split(' ').filter(Boolean);
  const holds = (row: Row) => {
    const values = fields.map((field) => String(row[field] ?? '').toLowerCase());
    return words.every((word) => values.some((value) => value.includes(word)));
  };
  const found = rows.filter(holds);
  return isCapped ? found.slice(0, LIST_MAX_LIMIT) : found;
}

/** The rows of which one text holds the search text as it was typed, whatever the case; for blanks all of them. */
export function searchRows<Item>(
  rows: readonly Item[],
  searchText: string,
  textsOfRow: (row: Item) => readonly (string | number | null | undefined)[],
): readonly Item[] {
  if (!searchText.trim()) return rows;
  const sought = searchText.toLowerCase();
  return rows.filter((row) =>
    textsOfRow(row).some((text) =>
      String(text ?? '')
        .toLowerCase()
        .includes(sought),
    ),
  );
}

/** Every row that the search finds; without a search as many as a list shows. */
export const foundOrFirstRows: typeof searchRows = (rows, searchText, textsOfRow) =>
  searchText.trim() ? searchRows(rows, searchText, textsOfRow) : rows.slice(0, LIST_MAX_LIMIT);

/** For rows that are searched by their name alone. */
export const nameAlone = ({ name }: { name: string | null }) => [name];
