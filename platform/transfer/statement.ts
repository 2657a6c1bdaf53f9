import type { Query } from '@/platform/database';
import type { Sql } from '@/platform/database/sql';

/** A statement in the form that the database service takes. */
export const statement = (tableName: string, { sql, values }: Sql): Query => ({
  tableName,
  query: sql,
  values,
});
