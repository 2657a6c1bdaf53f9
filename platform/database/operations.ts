/*
 * Builds the calls that read and write a database's rows, leaving it to the given `Access` when
 * each one reaches the connection. A call becomes a `Work` function, and `at` wraps it so that a
 * failure names its operation and table. Queries pass their values through `bind` when the work
 * runs, while whole rows are turned into statements as soon as the call is made.
 */
import type { Connection, SqlStatement } from './Connection';
import type { DatabaseOperations, Query, SqlValue, StoredRow, TableSchema } from './contract';
import { DatabaseError } from './errors';
import { quote, QUEUE_NUMBER } from './schema';
import { changeRow, mergeRows, saveRows } from './storeRows';

export type Work<T> = (connection: Connection) => Promise<T>;

/** How a call reaches the connection: straight, through the queue of writers, or as part of a transaction. */
export interface Access {
  read<T>(work: Work<T>): Promise<T>;
  /**
   * `place` is the same text of operation and table that `at` puts into errors.
   */
  write<T>(work: Work<T>, place: string): Promise<T>;
}

/** Text in place of a number makes comparisons wrong without a word, so only plain values pass. */
function bind(value: unknown): SqlValue {
  if (value === undefined || value === null) return null;
  if (typeof value === 'boolean') return value ? 1 : 0;
  if (typeof value === 'string' || typeof value === 'number') return value;
  // Thrown inside the wrapped work, so the caller gets a `DatabaseError` that names the table.
  throw new TypeError(`a value of type ${typeof value} can't be bound`);
}

/** An engine's message says what is wrong, but not where. */
const at =
  <T>(operation: string, tableName: string, work: Work<T>): Work<T> =>
  async (connection) => {
    try {
      // Without `await` here a rejected promise would leave past the `catch`, and the error would
      // lack its place.
      return await work(connection);
    } catch (error) {
      throw new DatabaseError(`${operation} ${tableName}`, error);
    }
  };

const runAll =
  (statements: readonly SqlStatement[]): Work<void> =>
  async (connection) => {
    // One after another, since `mergeRows` may write the same row in two statements and the later
    // one must win.
    for (const { sql, values } of statements) await connection.run(sql, values);
  };

export function createOperations(
  tables: ReadonlyMap<string, TableSchema>,
  access: Access,
): DatabaseOperations {
  const change = (operation: string, { tableName, query, values = [] }: Query) =>
    access.write(
      at(operation, tableName, (connection) => connection.run(query, values.map(bind))),
      `${operation} ${tableName}`,
    );

  const store = <T>(
    operation: string,
    tableName: string,
    build: (table: TableSchema) => Work<T>,
  ): Promise<T> => {
    // The rows are taken as they are now: their owner may change them while this write waits for its turn.
    const building = new Promise<Work<T>>((resolve) => {
      // A throw in here only rejects `building`, so an unknown table fails the write like any
      // error of the engine.
      const table = tables.get(tableName);
      if (!table) throw new Error('there is no such table');
      resolve(build(table));
    });
    // `building` may fail long before the write's turn, when nothing listens to it yet. This keeps
    // the rejection from counting as unhandled; the write still meets it.
    building.catch(() => undefined);
    return access.write(
      at(operation, tableName, (connection) => building.then((work) => work(connection))),
      `${operation} ${tableName}`,
    );
  };

  // Oldest change first, as the engine gives out rising numbers.
  const queue = (connection: Connection, tableName: string): Promise<StoredRow[]> =>
    connection.all(`SELECT * FROM ${quote(tableName)} ORDER BY ${quote(QUEUE_NUMBER)}`);

  return {
    getEntityByQuery: ({ tableName, query, values = [] }) =>
      access.read(
        at('getEntityByQuery', tableName, (connection) => connection.first(query, values.map(bind))),
      ),
    getEntitiesByQuery: ({ tableName, query, values = [] }) =>
      access.read(
        at('getEntitiesByQuery', tableName, (connection) => connection.all(query, values.map(bind))),
      ),
    updateEntitiesByQuery: (query) => change('updateEntitiesByQuery', query),
    deleteEntitiesByQuery: (query) => change('deleteEntitiesByQuery', query),
    saveEntities: ({ tableName, entities }) =>
      store('saveEntities', tableName, (table) => runAll(saveRows(table, entities))),
    // A property that a row lacks leaves its column alone here, where `saveEntities` would write
    // null.
    mergeEntities: ({ tableName, entities }) =>
      store('mergeEntities', tableName, (table) => runAll(mergeRows(table, entities))),
    replaceEntity: ({ tableName, stored, entity }) =>
      store('replaceEntity', tableName, (table) => {
        // When no column differs there are no statements, and the answer equals `stored`.
        const { statements, after } = changeRow(table, stored, entity);
        return (connection) => runAll(statements)(connection).then(() => after);
      }),
    getPostables: () =>
      access.read(
        at('getPostables', 'POST, PATCH', async (connection) => ({
          posts: await queue(connection, 'POST'),
          patches: await queue(connection, 'PATCH'),
        })),
      ),
  };
}
