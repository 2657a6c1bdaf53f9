import type { Sql } from '@/platform/database/sql';
import { type TableName, types } from './types';

/**
 * The tables that a statement reads, to be followed with `useChanges`. For statements with many joins that several
 * screens show; a name of the caller's own goes before them.
 */
export function tablesOf(statement: Sql): TableName[] {
  const read = new Set(
    [...statement.sql.matchAll(/\b(?:FROM|JOIN)\s+(\w+)/g)].map(([, name]) => name!.toLowerCase()),
  );
  return (Object.keys(types) as TableName[]).filter((name) => read.has(name.toLowerCase()));
}
