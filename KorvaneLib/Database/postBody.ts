import { getTableByName } from './registry';
import type { CreationRecord } from './Table';

/** The body text of a queued creation, built anew when the record carries none. */
export async function getPostBody(record: CreationRecord): Promise<string> {
  if (record.postBody) return record.postBody;
  const table = getTableByName(record.entityType);
  if (!table?.postType) throw new Error(`${record.entityType} has no create message`);
  return JSON.stringify(await table.getPostBody(record));
}
