/** A value as SQLite binds it. Flags and lists are converted before they get here. */
export type SqlValue = string | number | null;

/** A row as it is stored: flags are 0 or 1, lists are JSON text. */
export type StoredRow = Record<string, SqlValue>;

/** The logical type decides how `saveEntities` converts a value; the storage type makes the schema. */
export interface ColumnSchema {
  columnName: string;
  columnType: readonly [logical: string, storage: string];
  defaultValue: SqlValue;
}

export interface TableSchema {
  tableName: string;
  primaryKey: string;
  /** The server's name of the list whose rows this table keeps, or null. */
  modelObject: string | null;
  columns: readonly ColumnSchema[];
  /** Ordinary indexes, each a list of columns ("code", "code COLLATE NOCASE"). The key has its own. */
  indexes: readonly (readonly string[])[];
  /** Columns that few rows fill. Their indexes hold those rows only, and serve a statement that says IS NOT NULL. */
  sparseIndexes?: readonly string[];
}

export interface Query {
  /** The table that the statement reads or writes. */
  tableName: string;
  query: string;
  /** Values are bound by their type, whole numbers as integers. */
  values?: readonly unknown[];
}

export interface Postables {
  posts: StoredRow[];
  patches: StoredRow[];
}

/**
 * What can be done with the open user database, alone or inside a transaction. A failure names the operation and
 * the table before the engine's message. Of columns with the same name in a result the last one wins.
 */
export interface DatabaseOperations {
  getEntityByQuery(query: Query): Promise<StoredRow | null>;
  getEntitiesByQuery(query: Query): Promise<StoredRow[]>;
  updateEntitiesByQuery(query: Query): Promise<void>;
  deleteEntitiesByQuery(query: Query): Promise<void>;
  /**
   * Inserts each row, or replaces the row with the same key (letter case ignored). Every column is written, a
   * missing one as null; fields that are no column are ignored. A queued change record gets the next place of its
   * queue (`autoIncrementingRownumber`), and a replaced one keeps its place.
   */
  saveEntities(request: { tableName: string; entities: readonly object[] }): Promise<void>;
  /**
   * `saveEntities` for a row that this transaction has read as `stored`: only what differs is written. Gives the
   * row as it is stored then.
   */
  replaceEntity(request: { tableName: string; stored: StoredRow; entity: object }): Promise<StoredRow>;
  /**
   * For downloads: writes only the columns that each row has. A stored row keeps its others, a new one gets the
   * schema's defaults for them. Values are converted as `saveEntities` does.
   */
  mergeEntities(request: { tableName: string; entities: readonly object[] }): Promise<void>;
  /** The queued change records, each list in the order of its queue. */
  getPostables(): Promise<Postables>;
}

/** One user database, open or closed meanwhile. */
export interface UserDatabase extends DatabaseOperations {
  /**
   * Runs `work` alone among the writers, all or nothing. It ends when every call begun in it has settled, and
   * refuses calls after that. A write that fails ends it, even when `work` catches the failure. Reads from outside
   * go on meanwhile and see what has been written so far. A write that goes around `operations` and is awaited
   * inside `work` fails after two seconds with a `StrayWriteError`, which names its `place`.
   */
  transaction<T>(work: (operations: DatabaseOperations) => Promise<T>, place?: string): Promise<T>;
  /** Whether somebody else waits to write: a long transaction can end early. */
  isAwaited(): boolean;
}

export interface DatabaseRequest {
  dbFileName: string;
}

/** Its own operations go to whichever user database is open at the moment. */
export interface DatabaseService extends UserDatabase {
  /** What `setSchema` was given last; empty before. */
  readonly schema: readonly TableSchema[];
  /** The file name of the open user database, or null. */
  readonly dbFileName: string | null;
  /**
   * The user database that is open now, for work that takes longer; the same object until it is closed. Then its calls
   * fail with a `DatabaseClosedError`: another user's may be open by then, or the same file made anew.
   */
  hold(): UserDatabase;
  /** Called once, when the tables are declared; the schema of every user database comes from it. */
  setSchema(schema: readonly TableSchema[]): void;
  /**
   * Opens the user's file; one that is open is closed first, when its writers have finished. True when a file that
   * existed got a new table or column: the next download then brings everything. After a failure no database is open.
   */
  createDatabaseIfNotExists(request: DatabaseRequest): Promise<boolean>;
  closeDatabaseConnection(request: object): Promise<void>;
  /** Deletes a closed user database with all that belongs to it. */
  deleteDatabase(request: { dbFileName: string }): Promise<void>;
  getDBList(): Promise<string[]>;
}
