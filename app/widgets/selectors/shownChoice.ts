/** What a selector's field shows: the name of the one chosen row, or how many there are. */
export function shownChoice<Row>(
  rows: readonly Row[] | null | undefined,
  showsCount: boolean,
  nameOf: (row: Row) => string | null,
): string | null {
  const [first] = rows ?? [];
  if (!first) return null;
  return showsCount ? String(rows!.length) : nameOf(first);
}
