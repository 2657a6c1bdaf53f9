/** The rows by their key, the keys in the order in which they first occur. */
export function gathered<Row>(rows: readonly Row[], keyOf: (row: Row) => string | null) {
  const lists = new Map<string, [Row, ...Row[]]>();
  for (const row of rows) {
    const key = keyOf(row) ?? '';
    const list = lists.get(key);
    if (list) list.push(row);
    else lists.set(key, [row]);
  }
  return [...lists].map(([key, data]) => ({ key, data }));
}
