import { derivedUUID } from '@/platform/derivedUUID';
import { isSameID } from './conversions';
import type { Entity } from './DeclaredTable';
import type { Table } from './Table';

/**
 * The id of a new copy follows from what it is a copy of and where it stands: two phones that do this without a signal
 * make the same rows. Where there was a copy before, also an `unsaved` one, the next one's id follows from that. The table
 * names both columns in `copyOf`, for when a colleague deletes the copy meanwhile.
 */
export async function newCopyID<Row extends object>(
  table: Table<Row>,
  partID: string,
  ownerID: string,
  unsaved: readonly Entity<Row>[] = [],
): Promise<string> {
  let id = derivedUUID(partID, ownerID);
  const isTaken = async () =>
    unsaved.some((row) => isSameID(table.getEntityID(row), id)) || Boolean(await table.getEntity(id));
  while (await isTaken()) id = derivedUUID(partID, id);
  return id;
}

/** The copies that were made so. */
export async function readCopies<Row extends object>(
  table: Table<Row>,
  partID: string,
  ownerID: string,
): Promise<Row[]> {
  const copies: Row[] = [];
  for (let id = derivedUUID(partID, ownerID); ; id = derivedUUID(partID, id)) {
    const copy = await table.getEntity(id);
    if (!copy) return copies;
    copies.push(copy);
  }
}
