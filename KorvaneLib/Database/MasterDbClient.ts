/*
 * Keeps sign-in sessions in one SQLite file and opens, upgrades and, when damaged, replaces that
 * file. `connect` must have succeeded before sessions are read or written; it opens the file,
 * brings the Session table up to VERSION and only then sets `masterDb`, the state that the methods
 * share. Session statements run through `execute`, which answers damage with a new file and a
 * second try. Tokens are encrypted on the way in by `addSession` and decrypted on the way out by
 * `getSessionByUser`.
 */
import { TrackEvent } from '@/app/constants/events';
import { trackEvent } from '@/platform/analytics';
import {
  deleteDatabaseFile,
  isDamaged,
  openDatabase,
  setAsideDatabase,
  type PlainDatabase,
  type Statement,
} from '@/platform/database';
import type { StoredRow } from '@/platform/database/contract';
import { decryptText, encryptText } from '@/platform/secrets';
import type { Session } from './currentSession';
import { messageOf } from './failures';

/**
 * A new column needs four changes together: this number, an entry in MASTER_DB_MIGRATIONS for
 * existing tables, CREATE_SESSION for new ones, and COLUMNS so that `addSession` writes it.
 */
const VERSION = 3;

const CREATE_SESSION = `CREATE TABLE IF NOT EXISTS Session (
  userID TEXT NOT NULL PRIMARY KEY,
  userName TEXT,
  accessToken TEXT,
  tokenType TEXT,
  expiresIn INTEGER,
  refreshToken TEXT,
  asClientID TEXT,
  customerName TEXT,
  shardID TEXT,
  issued TEXT,
  expires TEXT,
  adminUserID TEXT,
  impersonationID TEXT,
  impersonatorUserID TEXT,
  impersonatorUsername TEXT,
  refreshExpiresIn TEXT DEFAULT '28799'
)`;

/** What each version added to a `Session` table that existed before. */
const MASTER_DB_MIGRATIONS: Readonly<Record<number, readonly string[]>> = {
  2: [
    'ALTER TABLE Session ADD COLUMN impersonationID TEXT',
    'ALTER TABLE Session ADD COLUMN impersonatorUserID TEXT',
    'ALTER TABLE Session ADD COLUMN impersonatorUsername TEXT',
  ],
  3: ["ALTER TABLE Session ADD COLUMN refreshExpiresIn TEXT DEFAULT '28799'"],
};

/**
 * `addSession` takes both the column names and the bound values from this list, which keeps them
 * in the same order.
 */
const COLUMNS = [
  'userID',
  'userName',
  'accessToken',
  'tokenType',
  'expiresIn',
  'refreshToken',
  'asClientID',
  'customerName',
  'shardID',
  'issued',
  'expires',
  'adminUserID',
  'impersonationID',
  'impersonatorUserID',
  'impersonatorUsername',
  'refreshExpiresIn',
] as const satisfies readonly (keyof Session)[];

/** The database that all users of the device share: who is signed in. Tokens are stored encrypted. */
export class MasterDbClient {
  readonly name = 'KorvaneMaster.db';
  masterDb: PlainDatabase | null = null;

  get isConnected(): boolean {
    return this.masterDb !== null;
  }

  async connect(): Promise<void> {
    if (this.masterDb) return;
    try {
      // Damage is answered once, with a new file. If the second opening fails as well, or the
      // error was of another kind, it is reported and thrown to the caller.
      await this.open().catch(async (error: unknown) => {
        if (!isDamaged(messageOf(error, 'MasterDbClient'))) throw error;
        await this.replaceDamaged();
        await this.open();
      });
    } catch (error) {
      trackEvent(TrackEvent.DATABASE_CREATION_ERROR, {
        errorMessage: `Error creating master DB ${messageOf(error, 'MasterDbClient')}`,
        error,
        id: 'a690d43c-43dc-418a-a9b3-a8cc4b1baec9',
      });
      throw error;
    }
  }

  private async open(): Promise<void> {
    const database = await openDatabase(this.name);
    await this.dbMigration(database, await database.getVersion());
    // Set only after the migration, so that `isConnected` never holds for a database whose upgrade
    // failed.
    this.masterDb = database;
  }

  /** It holds nothing but sessions: people sign in again, and their data are whole. */
  private async replaceDamaged(): Promise<void> {
    // Cleared first, because `connect` returns at once while a database is set. The file is
    // deleted only if it can't be set aside.
    this.masterDb = null;
    await setAsideDatabase(this.name).catch(() => deleteDatabaseFile(this.name));
  }

  /** A damaged page may show itself long after the opening. */
  private async execute(statement: Statement): Promise<StoredRow[]> {
    try {
      return await this.database().execute(statement);
    } catch (error) {
      if (!isDamaged(messageOf(error, 'MasterDbClient'))) throw error;
      await this.replaceDamaged();
      await this.connect();
      // The statement runs a second time on the new, empty file: a lookup finds no session there,
      // while an insert is kept. An error in this second run goes to the caller.
      return this.database().execute(statement);
    }
  }

  /** The version stands in the same batch: a crash in between would make the next upgrade fail for good. */
  private async dbMigration(database: PlainDatabase, version: number): Promise<void> {
    const statements: Statement[] = [];
    const hasSession = await database.execute({
      sql: "SELECT name FROM sqlite_master WHERE type = 'table' AND name = 'Session'",
    });
    // Only a table from an earlier version gets the ALTER statements; a new one has these columns
    // from CREATE_SESSION, and adding a column twice fails. From version 1 the steps 2 and 3 run,
    // four columns in all, and then the version becomes 3.
    if (version > 0 && hasSession.length > 0) {
      for (let target = version + 1; target <= VERSION; target += 1) {
        statements.push(...(MASTER_DB_MIGRATIONS[target] ?? []).map((sql) => ({ sql })));
      }
    }
    statements.push({ sql: CREATE_SESSION });
    if (version < VERSION) statements.push({ sql: `PRAGMA user_version = ${VERSION}` });
    await database.batch(statements);
  }

  /** The user's session; without a name the first one found. */
  async getSessionByUser(userName?: string | null): Promise<Session | null> {
    const [row] = await this.execute(
      userName
        ? { sql: 'SELECT * FROM Session WHERE userName = ? LIMIT 1', values: [userName] }
        : { sql: 'SELECT * FROM Session LIMIT 1' },
    );
    if (!row) return null;
    const session = row as unknown as Session;
    return {
      ...session,
      accessToken: await decryptText(session.accessToken ?? ''),
      refreshToken: await decryptText(session.refreshToken ?? ''),
    };
  }

  async deleteSessionByUser(userName: string): Promise<void> {
    await this.execute({ sql: 'DELETE FROM Session WHERE userName = ?', values: [userName] });
  }

  /**
   * `userID` is the primary key, so a user's new session replaces his old one and those of others
   * stay. A field missing from the session is written as null, even where the column has a
   * default.
   */
  async addSession(session: Session): Promise<void> {
    const stored: Session = {
      ...session,
      accessToken: await encryptText(session.accessToken),
      refreshToken: await encryptText(session.refreshToken),
    };
    await this.execute({
      sql: `INSERT OR REPLACE INTO Session (${COLUMNS.join(', ')}) VALUES (${COLUMNS.map(() => '?').join(', ')})`,
      values: COLUMNS.map((column) => stored[column] ?? null),
    });
  }

  /** A new file in place of one from which nothing can be deleted. */
  async beginAnew(): Promise<void> {
    // Without this `connect` would take the old database for open and do nothing. All stored
    // sessions are gone afterwards.
    this.masterDb = null;
    await deleteDatabaseFile(this.name);
    await this.connect();
  }

  private database(): PlainDatabase {
    if (!this.masterDb) throw new Error(`${this.name} is not open`);
    return this.masterDb;
  }
}
