import { AsyncStorageKeys } from '@/app/constants/storageKeys';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { idsOf } from '@/KorvaneLib/Database/conversions';
import { currentSession } from '@/KorvaneLib/Database/currentSession';
import { inList } from '@/KorvaneLib/Database/fragments';
import { StorageManager } from '@/KorvaneLib/Database/StorageManager';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql, type Sql } from '@/platform/database/sql';
import { newUUID } from '@/platform/uuid';
import { APPLIED_LISTS } from './chartData';
import { payDebts } from './payDebts';

const { PROGRAMS_TO_APPLY } = AsyncStorageKeys;

const programDebtColumns = [
  new ColumnDefinition('programDebtID', ColumnType.TEXT, false),
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, false),
  /** None notes that the program was changed here. */
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  /** Who has changed it. */
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, true),
  /** The start of the app that owes it. None once it is paid: that is noted until the next news. */
  new ColumnDefinition('startID', ColumnType.UNIQUEIDENTIFIER, true),
  /**
   * In which the program was given to an asset that got new copies from it, or "" if it has changed here since. They are
   * looked at again with the news.
   */
  new ColumnDefinition('version', ColumnType.TEXT, true),
] as const;

export type ProgramDebtRow = RowOf<typeof programDebtColumns>;

/** This start of the app. */
const START_ID = newUUID();

/** The machines that follow the programs. */
const followers = (programIDs: Sql, userID: string | null): Sql =>
  sql`SELECT DISTINCT lower(programID || ' ' || assetID), programID, assetID, ${userID}, ${START_ID}
    FROM ProgramAssets
    WHERE programID IN (${programIDs}) AND assetID IS NOT NULL AND deleted = 0 AND updateFromProgram = 1`;

/**
 * The assets that haven't got the last change of a program that they follow. A debt is written in the transaction of
 * the change itself, and `payDebts` hears of it: no screen has to think of it.
 */
export class ProgramDebtsTable extends Table<ProgramDebtRow> {
  /** Grows with each change of a program. */
  static changes = 0;

  constructor() {
    super('ProgramDebts', types.ProgramDebts, programDebtColumns, null, null, null);
  }

  private run(statement: Sql): Promise<void> {
    return this.db.updateEntities(this.tableName, statement);
  }

  /** Owes the programs to all assets that follow them. Runs in the transaction that makes it necessary. */
  async owe(programIDs: Sql, userID = currentSession()?.userID ?? null): Promise<void> {
    ProgramDebtsTable.changes += 1;
    await this.run(sql`INSERT INTO ProgramDebts (programDebtID, programID)
      SELECT lower(programID), programID FROM Programs WHERE programID IN (${programIDs}) ON CONFLICT DO NOTHING`);
    await this.run(sql`INSERT INTO ProgramDebts (programDebtID, programID, assetID, userID, startID)
      ${followers(programIDs, userID)}
      ON CONFLICT DO UPDATE SET userID = excluded.userID, startID = excluded.startID,
        version = CASE WHEN version IS NOT NULL THEN '' END`);
    this.written();
  }

  /**
   * An asset has got new copies. Colleagues don't know of them yet, so that their changes of the program don't reach them
   * by themselves.
   */
  async noteGiven(programID: string, assetID: string, version: string): Promise<void> {
    const id = `${programID} ${assetID}`.toLowerCase();
    await this.run(sql`INSERT INTO ProgramDebts (programDebtID, programID, assetID, version)
      VALUES (${id}, ${programID}, ${assetID}, ${version})
      ON CONFLICT DO UPDATE SET startID = NULL, version = excluded.version`);
  }

  /** Whether the copies may be others than those at the server. */
  async hasUnsentCopies(): Promise<boolean> {
    const unsent = await this.db.getItemByQuery2(
      'POST',
      sql`SELECT 1 FROM (SELECT entityType FROM POST UNION ALL SELECT entityType FROM PATCH)
        WHERE entityType IN ('Components', 'ComponentTasks') LIMIT 1`,
    );
    return unsent !== null;
  }

  /** The next debt that can be paid now, except those that have just failed. */
  getNext(failedIDs: readonly string[]): Promise<ProgramDebtRow | null> {
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT * FROM ProgramDebts
        WHERE startID = ${START_ID} AND programDebtID NOT IN (${inList(failedIDs)}) ORDER BY rowid LIMIT 1`,
    );
  }

  /** True if the asset still was to get the program. */
  async settle({ programDebtID }: ProgramDebtRow): Promise<boolean> {
    const due = await this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT 1 FROM ProgramDebts D
        JOIN ProgramAssets PA ON PA.programID = D.programID AND PA.assetID = D.assetID
          AND PA.deleted = 0 AND PA.updateFromProgram = 1
        JOIN Asset A ON A.assetID = D.assetID AND A.deleted = 0
        WHERE D.programDebtID = ${programDebtID} AND D.startID IS NOT NULL`,
    );
    await this.run(sql`UPDATE ProgramDebts SET startID = NULL, version = NULL
      WHERE programDebtID = ${programDebtID}`);
    return due !== null;
  }

  /** Waits until the program has reached all assets that follow it; fails when some of them lack it still. */
  async paid(programID: string): Promise<void> {
    const failure = await payDebts();
    if (!failure) return;
    const owed = await this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT 1 FROM ProgramDebts WHERE programID = ${programID} AND startID = ${START_ID} LIMIT 1`,
    );
    if (owed) throw failure;
  }

  /**
   * Whether an earlier start has left something undone. A colleague may have done it since, and the people of the asset
   * may have gone on from there: so it waits for the news.
   */
  async waitsForNews(): Promise<boolean> {
    const waiting = await this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT 1 FROM ProgramDebts WHERE startID <> ${START_ID} LIMIT 1`,
    );
    return waiting !== null;
  }

  /** These lists are up to date now. Nobody waits for what this sets going. */
  async handleNews(lists: readonly string[]): Promise<void> {
    if (APPLIED_LISTS.every((list) => lists.includes(list))) {
      await this.inTransaction(async ({ ComponentTasks, ProgramDebts }) => {
        await ComponentTasks.followDeletedComponents(currentSession()?.userID);
        await ProgramDebts.renew();
      });
      await this.takeOver();
    }
    void payDebts();
  }

  /** An earlier version noted only which programs it hadn't finished. */
  private async takeOver(): Promise<void> {
    const programIDs = idsOf(await StorageManager.getUserItem(PROGRAMS_TO_APPLY));
    if (programIDs.length === 0) return;
    await this.inTransaction(({ ProgramDebts }) => ProgramDebts.owe(inList(programIDs)));
    await StorageManager.removeUserItem(PROGRAMS_TO_APPLY);
  }

  /**
   * While somebody changes a program, a colleague may let another machine follow it as it was. Whoever hears of the other
   * later gives that machine what it lacks.
   */
  private async renew(): Promise<void> {
    await this.run(sql`UPDATE ProgramDebts SET startID = ${START_ID}
      WHERE startID IS NOT NULL OR version IS NOT NULL`);
    const changedHere = sql`SELECT programID FROM ProgramDebts WHERE assetID IS NULL`;
    const userID = currentSession()?.userID ?? null;
    // Somebody else was first to let the asset follow, and has given his own changes of the program to its copies.
    await this.run(sql`UPDATE ProgramDebts SET version = ''
      WHERE userID IS NULL AND version IS NOT NULL AND programID IN (${changedHere}) AND assetID IN (
        SELECT assetID FROM ProgramAssets PA
        WHERE PA.programID = ProgramDebts.programID AND deleted = 0 AND createdByID <> ${userID})`);
    await this.run(sql`INSERT INTO ProgramDebts (programDebtID, programID, assetID, userID, startID)
      ${followers(changedHere, userID)} ON CONFLICT DO NOTHING`);
    await this.run(sql`DELETE FROM ProgramDebts WHERE startID IS NULL`);
  }

  override async handleModelObjectSaveComplete(): Promise<void> {
    void payDebts();
    await super.handleModelObjectSaveComplete();
  }
}
