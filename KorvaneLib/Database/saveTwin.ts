import type { AnyRow } from './conversions';
import type { WholeRow } from './DeclaredTable';
import type { Table } from './Table';

/**
 * Saves a row whose id follows from its sources (`newCopyID`), and which a person has filled in. Somebody else may have
 * made it as well: then the server keeps that one, and what was `typed` here is a change of it.
 */
export async function saveTwin<Row extends object>(
  table: Table<Row>,
  row: WholeRow<Row>,
  typed: readonly (keyof Row & string)[],
): Promise<void> {
  const id = table.getEntityID(row);
  const empty: AnyRow = await table.getNewRecord();
  const columns = typed.filter((column) => (row as AnyRow)[column] !== empty[column]);
  const pick = (from: AnyRow) =>
    Object.fromEntries(columns.map((column) => [column, from[column]])) as Partial<Row>;
  if (!(await table.getEntity(id))) await table.saveNewEntities([{ ...row, ...pick(empty) }]);
  await table.changeEntity(id, pick(row));
}
