import type { AnyRow } from './conversions';
import type { WholeRow } from './DeclaredTable';
import type { Table } from './Table';

/**
 * Saves a row whose id follows from its sources (`newCopyID`), and which a person has filled in. Somebody else may have
 * made it as well: then the server keeps that one, and what was `typed` here is a change of it. What was `proposed`, and left
 * as it is, changes nothing.
 */
export async function saveTwin<Row extends object>(
  table: Table<Row>,
  row: WholeRow<Row>,
  typed: readonly (keyof Row & string)[],
  proposed?: Partial<Row>,
): Promise<void> {
  const id = table.getEntityID(row);
  const untouched: AnyRow = Object.assign(await table.getNewRecord(), proposed);
  const columns = typed.filter((column) => (row as AnyRow)[column] !== untouched[column]);
  const pick = (from: AnyRow) =>
    Object.fromEntries(columns.map((column) => [column, from[column]])) as Partial<Row>;
  if (!(await table.getEntity(id))) await table.saveNewEntities([{ ...row, ...pick(untouched) }]);
  await table.changeEntity(id, pick(row));
}
