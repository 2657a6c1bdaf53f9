/*
 * Composes SELECT statements from a table name, columns, a filter, an order and a limit, and hands
 * them to a StatementBridge that gives back rows. Requests get their table's name from `nameOf`
 * and their statement from `buildQuery`, then end in `getItemByQuery2` or `getData2`, where the
 * bridge is called. QueryOperations holds no state but that bridge, so the same methods work on
 * the open database or inside a transaction, depending on what it was made with.
 */
import { NativeDatabase, type StatementBridge } from '@/KorvaneLib/bridges/NativeDatabase';
import type { StoredRow } from '@/platform/database/contract';
import { empty, join, raw, sql, type Sql } from '@/platform/database/sql';
import type { AnyFilter, FilterValue } from './Filter';
import type { Type } from './types';

export interface OrderTerm {
  /** A column or an expression. */
  property: string;
  /** NOCASE unless given; empty text for none. */
  collate?: string;
  ascending?: boolean;
}

export interface Order {
  terms: readonly OrderTerm[];
}

/** What queries need of a table object. */
export interface QueriedTable {
  readonly tableName: string;
  readonly type: Pick<Type, 'primaryKey'>;
}

export interface DataRequest {
  table?: QueriedTable;
  /** The table's name, where no table object is at hand. */
  entityName?: string;
  columns?: readonly string[];
  filter?: AnyFilter | null;
  orderBy?: Order | null;
  limit?: number;
}

/**
 * A clause without content is left out whole; no columns means `*`, and a limit of 0 counts as
 * none. For Client with columns id and name, a Filter on deleted for 0, the order term name and a
 * limit of 5, it composes SELECT id, name FROM Client WHERE deleted = 0 ORDER BY name COLLATE
 * NOCASE ASC LIMIT 5.
 */
export function buildQuery(
  tableName: string,
  columns?: readonly string[] | null,
  filter?: AnyFilter | null,
  order?: Order | null,
  limit?: number | null,
  extraCondition?: Sql | null,
): Sql {
  const selected = columns && columns.length > 0 ? raw(columns.join(', ')) : raw('*');
  // Parts are told from `empty` by identity: a condition without content must be that very object,
  // or a dangling WHERE or AND would remain.
  const conditions = [filter?.queryString() ?? empty, extraCondition ?? empty].filter(
    (part) => part !== empty,
  );
  const terms = (order?.terms ?? []).map(
    ({ property, collate = 'COLLATE NOCASE', ascending = true }) =>
      `${property} ${collate} ${ascending ? 'ASC' : 'DESC'}`,
  );
  return join(
    [
      sql`SELECT ${selected} FROM ${raw(tableName)}`,
      ...(conditions.length > 0 ? [sql`WHERE ${join(conditions, ' AND ')}`] : []),
      ...(terms.length > 0 ? [sql`ORDER BY ${raw(terms.join(', '))}`] : []),
      ...(limit ? [sql`LIMIT ${limit}`] : []),
    ],
    ' ',
  );
}

/** Reads and updates through composed statements, on the open database or inside a transaction. */
export class QueryOperations {
  constructor(readonly native: StatementBridge) {}

  getByID<Row = StoredRow>(table: QueriedTable, id: unknown): Promise<Row | null> {
    return this.getItem(table, table.type.primaryKey, id as FilterValue);
  }

  /**
   * A null value finds no row, since = is never true for NULL in SQL; a Filter asks with IS NULL
   * instead.
   */
  getItem<Row = StoredRow>(table: QueriedTable, column: string, value: FilterValue): Promise<Row | null> {
    return this.getItemByQuery2(
      table.tableName,
      sql`SELECT * FROM ${raw(table.tableName)} WHERE ${raw(column)} = ${value} COLLATE NOCASE LIMIT 1`,
    );
  }

  getFilteredItem<Row = StoredRow>({ table, entityName, columns, filter }: DataRequest): Promise<Row | null> {
    const name = nameOf(table, entityName);
    return this.getItemByQuery2(name, buildQuery(name, columns, filter, null, 1));
  }

  getFilteredData<Row = StoredRow>(request: DataRequest): Promise<Row[]> {
    const { table, entityName, columns, filter, orderBy, limit } = request;
    const name = nameOf(table, entityName);
    return this.getData2(name, buildQuery(name, columns, filter, orderBy, limit));
  }

  getItemByQuery2<Row = StoredRow>(tableName: string, statement: Sql): Promise<Row | null> {
    return this.native.getEntityByQuery(tableName, statement) as Promise<Row | null>;
  }

  getData2<Row = StoredRow>(tableName: string, statement: Sql): Promise<Row[]> {
    return this.native.getEntitiesByQuery(tableName, statement) as Promise<Row[]>;
  }

  /** How many rows a statement gives, without reading them. */
  async countRows(tableName: string, statement: Sql): Promise<number> {
    // COUNT without GROUP BY gives one row even when nothing matches, hence the `!` below. A LIMIT
    // inside the statement counts too: 25 matches under LIMIT 10 give 10.
    const query = sql`SELECT COUNT(*) AS count FROM (${statement})`;
    return (await this.getItemByQuery2<{ count: number }>(tableName, query))!.count;
  }

  updateEntities(tableName: string, statement: Sql): Promise<void> {
    return this.native.updateEntitiesByQuery(tableName, statement);
  }
}

function nameOf(table: QueriedTable | undefined, entityName: string | undefined): string {
  // The table object's name wins over `entityName`, which is used only where there is no table.
  const name = table?.tableName ?? entityName;
  if (!name) throw new Error('A query needs a table');
  return name;
}

export const DatabaseBase = new QueryOperations(NativeDatabase);
