/*
 * Turns a table name and an `Sql` into the request objects that the database operations take, with
 * the values kept apart from the SQL text. The same methods serve inside and outside a
 * transaction, depending on the operations that the bridge was built with. Opening and closing the
 * database are added in a subclass.
 */
import { databaseService } from '@/platform/database';
import type { DatabaseOperations, DatabaseRequest, Postables, StoredRow } from '@/platform/database/contract';
import type { Sql } from '@/platform/database/sql';
import { askForRow } from '@/platform/syncAgent/heldBack';

/** Statements for the open user database. Each names the table that it reads or writes. */
export class StatementBridge {
  /**
   * Decides where every statement of this bridge runs: `runInTransaction` passes the operations of
   * its transaction, `NativeDatabase` the service itself.
   */
  constructor(private readonly operations: DatabaseOperations) {}

  getPostables(): Promise<Postables> {
    return this.operations.getPostables();
  }

  getEntityByQuery(tableName: string, statement: Sql): Promise<StoredRow | null> {
    return this.operations.getEntityByQuery({ tableName, query: statement.sql, values: statement.values });
  }

  getEntitiesByQuery(tableName: string, statement: Sql): Promise<StoredRow[]> {
    return this.operations.getEntitiesByQuery({ tableName, query: statement.sql, values: statement.values });
  }

  updateEntitiesByQuery(tableName: string, statement: Sql): Promise<void> {
    return this.operations.updateEntitiesByQuery({
      tableName,
      query: statement.sql,
      values: statement.values,
    });
  }

  deleteEntitiesByQuery(tableName: string, statement: Sql): Promise<void> {
    return this.operations.deleteEntitiesByQuery({
      tableName,
      query: statement.sql,
      values: statement.values,
    });
  }

  saveEntities(tableName: string, entities: readonly object[]): Promise<void> {
    return this.operations.saveEntities({ tableName, entities });
  }

  /** What is stored of a row is a guess: the next download brings it as the server has it. */
  askForRow(tableName: string, id: string): Promise<void> {
    // Calls the imported function, not this method again. It gets the bridge's own operations, so
    // inside a transaction the request goes through that transaction too.
    return askForRow(this.operations, tableName, id);
  }

  replaceEntity(tableName: string, stored: StoredRow, entity: object): Promise<StoredRow> {
    return this.operations.replaceEntity({ tableName, stored, entity });
  }
}

/**
 * Both methods go straight to `databaseService`, past `operations`. A transaction gets a plain
 * `StatementBridge` and so can't open or close the database through it.
 */
class NativeDatabaseBridge extends StatementBridge {
  createDatabase(request: DatabaseRequest): Promise<boolean> {
    return databaseService.createDatabaseIfNotExists(request);
  }

  closeDatabase(request: object): Promise<void> {
    return databaseService.closeDatabaseConnection(request);
  }
}

export const NativeDatabase = new NativeDatabaseBridge(databaseService);
