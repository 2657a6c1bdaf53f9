import { derivedUUID } from '@/platform/derivedUUID';
import type { Table } from './Table';

/**
 * The id of a new copy follows from what it is a copy of and where it stands: two phones that do this without a signal
 * make the same rows. Where there was a copy before, the next one's id follows from that. The table names both columns in
 * `copyOf`, for when a colleague deletes the copy meanwhile.
 */
export async function newCopyID<Row extends object>(
  table: Table<Row>,
  partID: string,
  ownerID: string,
): Promise<string> {
  let id = derivedUUID(partID, ownerID);
  while (await table.getEntity(id)) id = derivedUUID(partID, id);
  return id;
}
