import type { Connection } from './Connection';
import type { DatabaseOperations, Query, SqlValue, StoredRow, TableSchema } from './contract';
import { DatabaseError } from './errors';
import { quote, QUEUE_NUMBER } from './schema';
import { mergeRows, saveRows } from './storeRows';

type Work<T> = (connection: Connection) => Promise<T>;

/** How the calls reach the connection: straight, through the queue of writers, or as part of a transaction. */
export interface Access {
  read<T>(work: Work<T>): Promise<T>;
  write<T>(work: Work<T>): Promise<T>;
}

/** Text in place of a number makes comparisons wrong without a word, so only plain values pass. */
function bind(value: unknown): SqlValue {
  if (value === undefined || value === null) return null;
  if (typeof value === 'boolean') return value ? 1 : 0;
  if (typeof value === 'string' || typeof value === 'number') return value;
  throw new TypeError(`a value of type ${typeof value} can't be bound`);
}

export function createOperations(
  tables: ReadonlyMap<string, TableSchema>,
  access: Access,
): DatabaseOperations {
  const placed = async <T>(place: string, call: () => Promise<T>): Promise<T> => {
    try {
      return await call();
    } catch (error) {
      throw error instanceof DatabaseError ? error : new DatabaseError(place, error);
    }
  };
  const run = ({ query, values = [] }: Query) =>
    access.write((connection) => connection.run(query, values.map(bind)));
  const store = (
    { tableName, entities }: { tableName: string; entities: readonly object[] },
    storeRows: typeof saveRows,
  ) =>
    access.write((connection) => {
      const table = tables.get(tableName);
      if (!table) throw new Error('there is no such table');
      return storeRows(connection, table, entities);
    });
  const queued = (connection: Connection, tableName: string): Promise<StoredRow[]> =>
    connection.all(`SELECT * FROM ${quote(tableName)} ORDER BY ${quote(QUEUE_NUMBER)}`);

  return {
    getEntityByQuery: (query) =>
      placed(`getEntityByQuery ${query.tableName}`, () =>
        access.read((connection) => connection.first(query.query, (query.values ?? []).map(bind))),
      ),
    getEntitiesByQuery: (query) =>
      placed(`getEntitiesByQuery ${query.tableName}`, () =>
        access.read((connection) => connection.all(query.query, (query.values ?? []).map(bind))),
      ),
    updateEntitiesByQuery: (query) => placed(`updateEntitiesByQuery ${query.tableName}`, () => run(query)),
    deleteEntitiesByQuery: (query) => placed(`deleteEntitiesByQuery ${query.tableName}`, () => run(query)),
    saveEntities: (request) => placed(`saveEntities ${request.tableName}`, () => store(request, saveRows)),
    mergeEntities: (request) => placed(`mergeEntities ${request.tableName}`, () => store(request, mergeRows)),
    getPostables: () =>
      placed('getPostables', () =>
        access.read(async (connection) => ({
          posts: await queued(connection, 'POST'),
          patches: await queued(connection, 'PATCH'),
        })),
      ),
  };
}
