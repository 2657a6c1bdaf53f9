import type { TableSchema } from '@/platform/database';
import { isRecord } from '@/platform/isRecord';

export interface BodyRow {
  table: TableSchema;
  id: string;
  row: Record<string, unknown>;
}

/** The rows that a creation's body brings: the entity's own, and those that travel with it (a form's answers). */
export function rowsInBody(body: unknown, schema: readonly TableSchema[]): BodyRow[] {
  if (!isRecord(body)) return [];
  return schema.flatMap((table) => {
    const rows = table.modelObject === null ? undefined : body[table.modelObject];
    if (!Array.isArray(rows)) return [];
    return rows.filter(isRecord).map((row) => ({ table, id: String(row[table.primaryKey]), row }));
  });
}
