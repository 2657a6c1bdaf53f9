/*
 * Keeps at most one user database open and gives out the operations on it. Each operation looks up
 * the open database first. Reads then go straight to the connection, while writes and transactions
 * take their turn in `Writers`. Opening, closing and deleting wait in one queue, and closing lets
 * the writers finish, then the reads, before the connection goes.
 */
import { inQueue } from '@/platform/serialQueue';
import type { Connection, Driver } from './Connection';
import type { DatabaseService, TableSchema, UserDatabase } from './contract';
import { DatabaseClosedError, DatabaseError } from './errors';
import { createOperations, type Access, type Work } from './operations';
import { updateSchema } from './schema';
import { Transaction } from './Transaction';
import { Writers } from './Writers';

/** The open user database, with everybody who still uses it. */
class OpenDatabase implements Access {
  readonly writers: Writers;
  held?: UserDatabase;
  private readonly reading = new Set<Promise<unknown>>();

  constructor(
    readonly fileName: string,
    readonly connection: Connection,
  ) {
    this.writers = new Writers(connection);
  }

  read<T>(work: Work<T>): Promise<T> {
    const call = work(this.connection);
    // The set gets a promise that never rejects and takes itself out at the end, so `close` can
    // wait for it without meeting a failure. The caller gets the original one.
    const settled: Promise<unknown> = call.catch(() => undefined).then(() => this.reading.delete(settled));
    this.reading.add(settled);
    return call;
  }

  write<T>(work: Work<T>, place: string): Promise<T> {
    return this.writers.write(() => work(this.connection), place);
  }

  transaction<T>(work: (transaction: Access) => Promise<T>, place?: string): Promise<T> {
    const { reading, writers } = this;
    const transaction = new Transaction(this.connection);
    // Getters, so that whoever watches sees the numbers of the moment and not those of the start.
    const activity = {
      get calls() {
        return transaction.calls;
      },
      get busy() {
        return transaction.settled < transaction.calls || reading.size > 0;
      },
    };
    return writers.transaction(async () => {
      try {
        return await writers.watch(activity, () => work(transaction));
      } finally {
        // Awaited inside the turn, also after a failure. If it throws, the transaction is rejected
        // even when the work itself went well.
        await transaction.end();
      }
    }, place);
  }

  async close(): Promise<void> {
    await this.writers.idle();
    await Promise.all(this.reading);
    await this.connection.close();
  }
}

export function createDatabaseService(driver: Driver): DatabaseService {
  const tables = new Map<string, TableSchema>();
  let current: OpenDatabase | undefined;

  const open = (): OpenDatabase => {
    if (!current) throw new Error('no user database is open');
    return current;
  };
  /** Opening, closing and deleting go one after the other. */
  const inTurn = <T>(work: () => Promise<T>) => inQueue('user database', work);
  const close = async (): Promise<void> => {
    const closing = current;
    // From here on statements are refused; those already given come to their end.
    current = undefined;
    await closing?.close();
  };

  // `find` is called anew for each operation. In an async function its error becomes a rejection
  // and isn't thrown at the caller.
  const workingOn = (find: () => OpenDatabase): UserDatabase => ({
    ...createOperations(tables, {
      read: async (work) => find().read(work),
      write: async (work, place) => find().write(work, place),
    }),
    transaction: async (work, place) =>
      find().transaction((access) => work(createOperations(tables, access)), place),
    isAwaited: () => find().writers.isAwaited(),
  });
  const service: Omit<DatabaseService, keyof UserDatabase> = {
    get schema() {
      return [...tables.values()];
    },
    get dbFileName() {
      return current?.fileName ?? null;
    },
    hold() {
      const database = open();
      // Everybody who holds the same opening shares one object. It compares the opening and not
      // the name, so it stays closed even when the same file is opened again.
      return (database.held ??= workingOn(() => {
        if (database !== current) throw new DatabaseClosedError();
        return database;
      }));
    },
    setSchema(schema) {
      tables.clear();
      for (const table of schema) tables.set(table.tableName, table);
    },
    createDatabaseIfNotExists: ({ dbFileName }) =>
      inTurn(async () => {
        // The file is left as it is here, even if another schema has been set since.
        if (current?.fileName === dbFileName) return false;
        await close();
        const connection = await driver.open(dbFileName);
        try {
          const gained = await updateSchema(connection, [...tables.values()]);
          // Set after the update has succeeded, so no statement reaches a half-updated file.
          current = new OpenDatabase(dbFileName, connection);
          return gained;
        } catch (error) {
          await connection.close().catch(() => undefined);
          throw new DatabaseError(`updating ${dbFileName}`, error);
        }
      }),
    closeDatabaseConnection: () => inTurn(close),
    deleteDatabase: ({ dbFileName }) => inTurn(() => driver.remove(dbFileName)),
    getDBList: () => driver.list(),
  };
  // Spread in a literal, the compiler of the app would turn the two getters into the values of this moment.
  return Object.assign(service, workingOn(open));
}
