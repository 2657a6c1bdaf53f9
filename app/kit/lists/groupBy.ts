export interface Group<Row> {
  /** Empty for the rows that have none. */
  key: string;
  data: [Row, ...Row[]];
}

/** The rows by their key, as the sections of a list: the keys in the order in which they first occur. */
export function groupBy<Row>(
  rows: readonly Row[],
  keyOf: (row: Row) => string | null | undefined,
): Group<Row>[] {
  const groups = new Map<string, Group<Row>>();
  for (const row of rows) {
    const key = keyOf(row) ?? '';
    const group = groups.get(key);
    if (group) group.data.push(row);
    else groups.set(key, { key, data: [row] });
  }
  return [...groups.values()];
}
