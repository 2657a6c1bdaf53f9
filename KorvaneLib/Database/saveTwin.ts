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
  const blank = { ...(await table.getNewRecord()), ...proposed };
  const untouched = { ...row, ...Object.fromEntries(typed.map((column) => [column, blank[column]])) };
  if (!(await table.getEntity(table.getEntityID(row)))) await table.saveNewEntities([{ ...untouched }]);
  await table.saveEdited(untouched, row);
}
