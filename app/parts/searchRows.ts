/** The rows of which one text holds the search text as it was typed, whatever the case; for blanks all of them. */
export function searchRows<Item>(
  rows: readonly Item[],
  searchText: string,
  textsOfRow: (row: Item) => readonly (string | number | null | undefined)[],
): readonly Item[] {
  if (!searchText.trim()) return rows;
  const sought = searchText.toLowerCase();
  return rows.filter((row) => textsOfRow(row).some((text) => String(text ?? '').toLowerCase().includes(sought)));
}
