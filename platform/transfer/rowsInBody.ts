import type { TableSchema } from '@/platform/database';
import { isRecord } from '@/platform/isRecord';
import { readBody } from './readBody';

export interface BodyRow {
  table: TableSchema;
  id: string;
}

const recordsIn = (list: unknown): Record<string, unknown>[] =>
  Array.isArray(list) ? list.filter(isRecord) : [];

/** Submitted answers bring the assets that were looked over in them, with their custom values. */
function reviewedRows({ formSubmissions, formItems }: Record<string, unknown>): Record<string, unknown> {
  if (!recordsIn(formSubmissions).some(({ isSubmitted }) => isSubmitted)) return {};
  const assets = recordsIn(formItems)
    .flatMap(({ formItemRelatedEntityValues }) => recordsIn(formItemRelatedEntityValues))
    .map(({ entityAsJson }) => readBody(entityAsJson))
    .filter(isRecord);
  const fieldValues = assets
    .flatMap(({ customFields }) => recordsIn(customFields))
    .map(({ fieldValue }) => fieldValue);
  return { assets, fieldValues };
}

/** The rows that a creation's body brings: the entity's own, and those that travel with it (a form's answers). */
export function rowsInBody(body: unknown, schema: readonly TableSchema[]): BodyRow[] {
  if (!isRecord(body)) return [];
  const lists = { ...reviewedRows(body), ...body };
  return schema.flatMap((table) =>
    recordsIn(table.modelObject === null ? null : lists[table.modelObject]).map((row) => ({
      table,
      id: String(row[table.primaryKey]),
    })),
  );
}
