/** The rows whose name holds the text as it was typed, in any letter case. Blanks alone are no search. */
export function withName<Row extends { name: string | null }>(
  rows: readonly Row[],
  searchText: string,
): readonly Row[] {
  const wanted = searchText.toLowerCase();
  return wanted.trim() === '' ? rows : rows.filter(({ name }) => name?.toLowerCase().includes(wanted));
}
