import { Refusal } from '@/app/constants/refusal';
import type { StoredRow } from '@/platform/database/contract';
import { raw, sql, join, type Sql } from '@/platform/database/sql';
import type { RowName } from '@/platform/uploadAgent';
import { lastSentTime } from '@/platform/uploadAgent/sentTime';
import { newUUID } from '@/platform/uuid';
import { bulkModifyTable, replaceRow } from './bulkModifyTable';
import { type AnyRow, isSameID, isSet, nonNumbers, parseList } from './conversions';
import type { Entity, RowToSave, WholeRow } from './DeclaredTable';
import { messageOf, reportDatabaseError } from './failures';
import { inList } from './fragments';
import { crossedGroups } from './groups';
import { redoListEdit } from './lists';
import type { Tables } from './registry';
import { nextSaveTime } from './saveTime';
import { SelectableTable } from './SelectableTable';
import { serverTime } from './serverTime';
import { closedForAll, findPassed, replacedBy } from './states';
import { runInTransaction, type Transaction } from './transaction';
import type { ChangeCause } from './types';

/** Which rows a table publishes when it has changed. */
export interface ChangeQuery {
  entityName: string;
  /** Table name and alias, where the statement needs one. */
  alias?: string;
  columns?: readonly string[];
  where?: Sql;
  orderBy?: string;
  limit?: number;
}

/** A queued creation, as far as its body depends on it. */
export interface CreationRecord {
  postID: string;
  entityID: string;
  entityType: string;
  modDate: number;
  metaData?: unknown;
  postBody?: string | null;
}

/** Stamps that every save renews: a difference in them alone is no change. */
const STAMPS = ['updatedOn', 'updatedByID', 'modDate', 'patchID'];

export const isChange = (changes: AnyRow): boolean =>
  Object.keys(changes).some((column) => !STAMPS.includes(column));

/** The flags of a row that is gone for the people who work with it, and the texts that say so. */
const CLOSING_FLAGS = {
  deleted: 'utils.alerts.messages.deletedmeanwhile',
  isDeleted: 'utils.alerts.messages.deletedmeanwhile',
  cancelled: 'utils.alerts.messages.cancelledmeanwhile',
} as const;

/** Base of every local table: new records, local writes, and edits with the record that takes them to the server. */
export abstract class Table<Row extends object = AnyRow> extends SelectableTable<Row> {
  /** Set on the table objects that live inside a transaction. */
  protected readonly transaction?: Transaction;
  private registryKey?: keyof Tables;
  /** Columns that name what a row is a part of, and the tables of those: what is closed takes no new parts. */
  protected readonly partOf: Readonly<Record<string, keyof Tables>> = {};
  /** Whether people still find and work on the parts of a deleted row. */
  protected readonly isOutlived: boolean = false;
  /** The rows that are nothing without one of this table, and the column in which they name it. */
  protected readonly hangingRows: readonly (readonly [keyof Tables, string])[] = [];
  /** Columns that name what a copy was made of, and where it stands: its id follows from both (`newCopyID`). */
  readonly copyOf: readonly [string, string] | readonly [] = [];
  /** Whether rows are made beside others without anybody's doing: what was taken away stays so, and nobody is asked. */
  readonly comesAlong: boolean = false;
  /** Columns that name a picture: who takes one away doesn't take away the one that a colleague has taken since. */
  protected readonly pictures: readonly string[] = [];

  // --- New records

  async getNewRecord(_userID?: string | null): Promise<WholeRow<Row>> {
    const now = new Date();
    const time = serverTime(now);
    const id = newUUID();
    const record: AnyRow = {};
    for (const { columnName, defaultValue } of this.columnDefinitions) record[columnName] = defaultValue;
    record[this.type.primaryKey] = id;
    const stamps = {
      id,
      patchID: 0,
      modDate: now.getTime(),
      createdOn: time,
      updatedOn: time,
      deleted: 0,
      cancelled: 0,
    };
    for (const [column, value] of Object.entries(stamps)) {
      if (column in record && column !== this.type.primaryKey) record[column] = value;
    }
    return record as WholeRow<Row>;
  }

  /** A new record with the values of another one; key and times are its own. */
  async cloneEntity(source: Entity<Row>): Promise<WholeRow<Row>> {
    const clone: AnyRow = await this.getNewRecord();
    const own = ['patchID', this.type.primaryKey, 'modDate', 'createdOn', 'updatedOn'];
    for (const column of this.columns) {
      if (!own.includes(column)) clone[column] = (source as AnyRow)[column];
    }
    return clone as WholeRow<Row>;
  }

  /** By what people know a row, also one that has no name of its own. */
  async describe(row: Row): Promise<string> {
    return this.getDisplayName(row as Entity<Row>);
  }

  // --- Local writes: nothing is queued for the server

  saveData(rows: readonly Entity<Row>[]): Promise<void> {
    return bulkModifyTable(this, rows, (row, batchTime) => this.augmenterFunction(row, batchTime));
  }

  async saveEntitiesLocally(rows: readonly Entity<Row>[], onlineOnly?: boolean): Promise<void> {
    // No edit may come in between the look at the stored rows and the write.
    if (onlineOnly === true) {
      await this.inTransaction((tables) => this.within(tables).saveOnlineOnlyData(rows));
    } else await this.saveData(rows);
    this.written();
  }

  saveEntityLocally(row: Entity<Row>, onlineOnly?: boolean): Promise<void> {
    return this.saveEntitiesLocally([row], onlineOnly);
  }

  saveOnlineOnlyData(_rows: readonly Entity<Row>[]): Promise<void> {
    const message = `Unhandled entityName ${this.tableName} in Table.saveOnlineOnlyData`;
    reportDatabaseError(message);
    return Promise.reject(new Error(message));
  }

  // --- Publishing

  /** The table has been written: it publishes now, or when the transaction has ended. */
  protected written(): void {
    if (this.transaction) this.transaction.touched.add(Object.getPrototypeOf(this) as Table);
    else this.publish();
  }

  /** Tells everybody who shows this table. Nobody waits for it. */
  publish(): void {
    void this.refresh('edit');
  }

  /** Its rows have changed. Whoever watches `changes` hears of it, whatever the table itself does then. */
  refresh(cause: ChangeCause): Promise<void> {
    this.type.changes.next(cause);
    return this.handleModelObjectSaveComplete();
  }

  /** Tables that others depend on refresh those as well. */
  handleModelObjectSaveComplete(): Promise<void> {
    return this.handleEntityChange(this.getHandleEntityChangeParams());
  }

  getHandleEntityChangeParams(): ChangeQuery {
    return { entityName: this.tableName, limit: 1 };
  }

  handleEntityChange(params: ChangeQuery | string): Promise<void> {
    const query = typeof params === 'string' ? { entityName: params } : params;
    return this.type.subject.renew(() => this.publishRows(query));
  }

  private async publishRows(query: ChangeQuery): Promise<void> {
    const { entityName, alias, columns, where, orderBy = this.type.defaultSort, limit } = query;
    try {
      const selected = columns && columns.length > 0 ? columns.join(', ') : '*';
      const statement = join(
        [
          sql`SELECT ${raw(selected)} FROM ${raw(alias ?? entityName)}`,
          ...(where ? [sql`WHERE ${where}`] : []),
          ...(orderBy ? [sql`ORDER BY ${raw(orderBy)}`] : []),
          ...(limit ? [sql`LIMIT ${limit}`] : []),
        ],
        ' ',
      );
      this.type.subject.next(await this.db.getData2(entityName, statement));
    } catch (failure) {
      reportDatabaseError(
        `handleEntityChange failed for ${entityName}: ${messageOf(failure, 'Table')}`,
        '8370b31f-44d8-4e8e-bd4a-1b5bf1763919',
      );
    }
  }

  // --- Edits: a row and the record that takes it to the server, in one transaction

  /** Runs `work` in this table's transaction, or in a new one. */
  protected inTransaction<T>(work: (tables: Tables) => Promise<T>): Promise<T> {
    return this.transaction
      ? work(this.tables)
      : runInTransaction(this.tables, work, `saving ${this.tableName}`);
  }

  /** The operations of this very table, inside the transaction that `tables` belongs to. */
  within(tables: Tables): this {
    if (this.transaction) return this;
    this.registryKey ??= (Object.keys(this.tables) as (keyof Tables)[]).find(
      (key) => (this.tables[key] as unknown) === this,
    );
    return tables[this.registryKey!] as unknown as this;
  }

  /**
   * Why the stored row takes these changes no more, for the person to read; null while it does. A row can be closed
   * while its editor is open, so every edit asks this of the row as it is stored now. Tables add their own reasons.
   */
  protected closedTo(stored: Row, changes: AnyRow): Refusal | null {
    for (const [flag, text] of Object.entries(CLOSING_FLAGS)) {
      // Whoever changes the flag itself opens the row again.
      if (isSet((stored as AnyRow)[flag]) && !(flag in changes)) return Refusal.of(text);
    }
    const text = closedForAll(this.statesOf(stored as Entity<Row>), stored as AnyRow, changes);
    return text ? Refusal.of(text) : null;
  }

  /** Why `changeEntity` would refuse these changes. A row that isn't stored here is open. */
  async whyClosed(id: string | null | undefined, changes: Entity<Row> = {}): Promise<Refusal | null> {
    const stored = await this.getEntity(id);
    return stored && this.closedTo(stored, changes);
  }

  /**
   * For what hangs on a row and isn't a column of it, such as its parts. A deleted asset leaves its components as they were,
   * so what the row is itself a part of must be open too, unless that is outlived.
   */
  async refuseIfClosed(id: string | null | undefined, changes: Entity<Row> = {}): Promise<void> {
    const stored = await this.getEntity(id);
    if (!stored) return;
    const refusal = this.closedTo(stored, changes);
    if (refusal) throw refusal;
    for (const [owner, ownerID] of this.ownersOf(stored as AnyRow))
      if (!owner.isOutlived) await owner.refuseIfClosed(ownerID);
  }

  private ownersOf(values: AnyRow): [Table, string][] {
    return Object.entries(this.partOf)
      .filter(([column]) => values[column])
      .map(([column, owner]) => [this.tables[owner] as Table, values[column] as string]);
  }

  private async refuseIfOwnerClosed(values: AnyRow): Promise<void> {
    for (const [owner, ownerID] of this.ownersOf(values)) await owner.refuseIfClosed(ownerID);
  }

  /**
   * Saves a whole row, new or stored, whether it is closed or not. What people edit of a stored one goes through
   * `changeEntity` and `saveEdited`.
   */
  async saveEntity(entity: RowToSave<Row>, metaData?: unknown, forceNew = false): Promise<void> {
    await this.inTransaction((tables) =>
      this.within(tables).writeEdit(entity as Entity<Row>, metaData, forceNew),
    );
  }

  /**
   * Saves rows that are new for certain: two writes, however many they are. Where another device has made the same row
   * meanwhile, the server keeps that one.
   */
  async saveNewEntities(entities: readonly RowToSave<Row>[]): Promise<void> {
    if (entities.length > 0)
      await this.inTransaction((tables) =>
        this.within(tables).writeCreations(entities, undefined, { ifMissing: true }),
      );
  }

  /**
   * Saves what the user changed on an edit screen: only the fields that differ between the row as the screen read
   * it and the row as edited are laid over the stored one, and of a list what was added and taken away. What others have
   * changed of the same `groups` goes back to what the user saw. Gives the saved row; nothing changed, nothing written.
   * An editor that creates has read no row: without a `base`, the whole of `edited` is saved.
   */
  saveEdited(base: Entity<Row> | null | undefined, edited: RowToSave<Row>): Promise<Row>;
  saveEdited(base: Entity<Row>, edited: Entity<Row>): Promise<Row>;
  saveEdited(base: Entity<Row> | null | undefined, edited: Entity<Row>): Promise<Row> {
    if (!base) {
      return this.inTransaction(async (tables) => {
        const table = this.within(tables);
        await table.refuseIfOwnerClosed(edited);
        // A save stamps the row that it is given, and this one is a screen's state.
        await table.saveEntity({ ...edited } as RowToSave<Row>);
        return (await table.getEntity(this.getEntityID(edited))) as Row;
      });
    }
    const changes = this.changesOf(base, edited);
    return this.changeEntity(this.getEntityID(edited), (stored) => {
      if (!isChange(changes)) return {};
      const refusal = this.refusalOf(stored, base, changes);
      if (refusal) throw refusal;
      return {
        ...changes,
        ...this.redoListEdits(changes, base, stored),
        ...this.newerPictures(changes, base, stored as AnyRow),
        ...this.asSeen(changes, base, edited, stored),
      } as Entity<Row>;
    });
  }

  /** Why the stored row doesn't take these changes from a user who has read it as `base`; null while it does. */
  protected refusalOf(stored: Row, base: Entity<Row>, changes: AnyRow): Refusal | null {
    // An end before the start that has come meanwhile is for the user to settle.
    const refusal = this.closedTo(stored, changes);
    if (refusal) return refusal;
    const replaces = replacedBy(this.statesOf(base), base, changes);
    return findPassed(stored as AnyRow, replaces, changes)
      ? Refusal.of('utils.alerts.messages.fastermeanwhile')
      : null;
  }

  /** The groups of which both this user and others have changed something since `base` was read, as the user saw them. */
  private asSeen(changes: AnyRow, base: Entity<Row>, edited: Entity<Row>, stored: Row): AnyRow {
    const theirs = this.changesOf(base, stored as Entity<Row>);
    const columns = [
      ...crossedGroups(this.groupsOf(base), Object.keys(changes), (column) => column in theirs),
    ];
    return Object.fromEntries(
      columns.filter((column) => column in edited).map((column) => [column, edited[column]]),
    );
  }

  /** The changed list columns, laid over the stored lists: the office may have added to them since `base` was read. */
  private redoListEdits(changes: AnyRow, base: Entity<Row>, stored: Row): AnyRow {
    const lists: AnyRow = {};
    for (const { columnName, columnType } of this.columnDefinitions) {
      if (columnType[0] !== 'ARRAY' || !(columnName in changes)) continue;
      const [before, after, now] = [base, changes, stored as AnyRow].map(
        (row) => (parseList(row[columnName]) ?? []) as unknown[],
      );
      lists[columnName] = redoListEdit(before!, after!, now!);
    }
    return lists;
  }

  private newerPictures(changes: AnyRow, base: Entity<Row>, stored: AnyRow): AnyRow {
    const newer = this.pictures.filter(
      (column) => changes[column] === null && !isSameID(stored[column], base[column]),
    );
    return Object.fromEntries(newer.map((column) => [column, stored[column]]));
  }

  /**
   * Reads the stored row, lays the changes over it and saves it, with no other write in between. Gives the saved
   * row; fails when there is none, and with a `Refusal` when it has been closed.
   */
  changeEntity(id: string, changes: Partial<Row> | ((row: Row) => Partial<Row>)): Promise<Row> {
    return this.inTransaction(async (tables) => {
      const table = this.within(tables);
      const stored = await table.db.getByID(table, id);
      if (!stored) throw new Error(`${this.tableName} has no row ${id}`);
      const row = table.toEntity(stored) as Entity<Row>;
      const entity = { ...row, ...(typeof changes === 'function' ? changes(row as Row) : changes) };
      const { modDate: _, patchID: __, ...differences } = table.changesOf(row, entity);
      if (Object.keys(differences).length === 0) return row as Row;
      const refusal = isChange(differences) && table.closedTo(row as Row, differences);
      if (refusal) throw refusal;
      await table.refuseIfOwnerClosed(differences);
      return table.toEntity(await table.writeChange(stored, entity));
    });
  }

  /**
   * Deletes a row. One that has never left this phone is as if it had never been made, with all that hangs on it: somebody
   * else may have made the same one, which stays.
   */
  async deleteEntity(id: string): Promise<void> {
    await this.inTransaction(async (tables) => {
      const table = this.within(tables);
      const creation = await tables.POST.getEntity(id);
      if (!creation || Number(creation.modDate) <= lastSentTime()) {
        await table.changeEntity(id, { deleted: 1 } as AnyRow as Partial<Row>);
        return;
      }
      for (const [name, column] of table.hangingRows) await (tables[name] as Table).forget(column, id);
      await table.forget(table.type.primaryKey, id);
    });
  }

  /** Takes rows out, and all that is queued of them. */
  private async forget(column: string, value: string): Promise<void> {
    const [tableName, key] = [raw(this.tableName), raw(this.type.primaryKey)];
    const condition = sql`${raw(column)} = ${value}`;
    const { POST, PATCH } = this.tables;
    const ids = sql`SELECT ${key} FROM ${tableName} WHERE ${condition}`;
    for (const queue of [POST, PATCH] as Table[]) {
      await queue.db.updateEntities(
        queue.tableName,
        sql`DELETE FROM ${raw(queue.tableName)} WHERE entityID IN (${ids})`,
      );
      queue.written();
    }
    await this.db.updateEntities(this.tableName, sql`DELETE FROM ${tableName} WHERE ${condition}`);
    this.written();
  }

  /** The row with what `statesOf` looks at elsewhere: a part has come as far as its whole. */
  protected async withStates(row: Entity<Row>): Promise<Entity<Row>> {
    return row;
  }

  /**
   * What is made of other values of the row, such as a name, in the edit's transaction: what others have changed of these
   * meanwhile counts, too. A new row has no `before`.
   */
  protected async madeOf(_row: Entity<Row>, _before: Entity<Row> | null): Promise<Entity<Row>> {
    return {};
  }

  /**
   * What an edit makes necessary elsewhere, such as for all that follows the rows. Runs in the edit's transaction, with
   * the rows as they are stored then. New rows have no `before`.
   */
  protected async afterEdit(_rows: readonly AnyRow[], _before?: AnyRow): Promise<void> {}

  /**
   * Rows that an edit of this one has changed as well, with no record of their own, since the server does the same. When
   * it refuses the edit, they are fetched anew.
   */
  async changedBeside(_id: string): Promise<RowName[]> {
    return [];
  }

  /**
   * The office has refused these changes, and the person has let them go: what came of them elsewhere goes with them, in the
   * same transaction.
   */
  async afterRefusal(_id: string, _changes: Entity<Row>): Promise<void> {}

  private async writeEdit(entity: Entity<Row>, metaData?: unknown, forceNew = false): Promise<void> {
    const stored = forceNew ? null : await this.db.getByID(this, this.getEntityID(entity));
    if (stored) await this.writeChange(stored, entity);
    else await this.writeCreations([Object.assign(entity, await this.madeOf(entity, null))], metaData);
  }

  private async writeChange(stored: StoredRow, entity: AnyRow): Promise<StoredRow> {
    if (!this.isPatchable || !this.patchType) {
      throw new Error('Table not setup for patching: missing patchID or patchType');
    }
    const entityID = this.getEntityID(entity as Entity<Row>);
    const before = this.toEntity(stored) as Entity<Row>;
    Object.assign(entity, await this.madeOf(entity as Entity<Row>, before));
    this.refuseNonNumbers(this.changesOf(before, entity as Entity<Row>));
    entity.patchID = 0;
    const body = this.getPrePatchBody(entityID, await this.withStates(before), entity as Entity<Row>);
    const time = nextSaveTime();
    entity.modDate = time;
    const saved = await replaceRow(this, stored, this.augmenterFunction(entity as Entity<Row>, Date.now()));
    this.written();
    await this.tables.PATCH.saveEntityLocally({
      patchID: `${time}_${newUUID()}`,
      entityType: this.tableName,
      entityIDName: this.type.primaryKey,
      entityID,
      lastAttempt: time,
      retryCount: 0,
      fileIDs: [],
      changes: JSON.stringify(body),
    });
    await this.afterEdit([saved], before);
    return saved;
  }

  /** The server reads `options` from the bodies. */
  private async writeCreations(
    entities: readonly AnyRow[],
    metaData?: unknown,
    options?: { ifMissing: true },
  ): Promise<void> {
    for (const entity of entities) this.refuseNonNumbers(entity);
    const modDate = nextSaveTime();
    for (const entity of entities) entity.modDate = modDate;
    await this.saveEntitiesLocally(entities as Entity<Row>[]);
    const key = this.type.primaryKey;
    const ids = entities.map((entity) => entity[key] as string);
    const rows = await this.db.getData2<AnyRow>(
      this.tableName,
      sql`SELECT * FROM ${raw(this.tableName)} WHERE ${raw(key)} IN (${inList(ids)})`,
    );
    const stored = new Map(rows.map((row) => [row[key], row]));
    const records = ids.map(async (id) => {
      const record = { postID: id, entityID: id, entityType: this.tableName, modDate, metaData };
      if (!this.includePostBody()) return record;
      const body = await this.getPostBody(record, stored.get(id));
      return { ...record, postBody: JSON.stringify({ ...body, ...options }) };
    });
    await this.tables.POST.saveEntitiesLocally(await Promise.all(records));
    await this.afterEdit(rows);
  }

  /** The engine would store such a text as it is, and the server refuse the record for ever. */
  private refuseNonNumbers(values: AnyRow): void {
    const [column] = nonNumbers(this.columnDefinitions, values);
    if (column)
      throw new Error(`${this.tableName}.${column} takes a number, not "${String(values[column])}"`);
  }

  includePostBody(): boolean {
    return true;
  }

  /** The body with which the server creates the entity, from the row as it is stored; it's read unless given. */
  async getPostBody(record: CreationRecord, stored?: AnyRow): Promise<AnyRow> {
    const key = raw(this.type.primaryKey);
    const live = this.isPatchable ? sql` AND patchID = 0` : sql``;
    const row =
      stored ??
      (await this.db.getItemByQuery2<AnyRow>(
        this.tableName,
        sql`SELECT * FROM ${raw(this.tableName)} WHERE ${key} = ${record.entityID} COLLATE NOCASE${live}`,
      ));
    if (!row) throw new Error(`${this.tableName} has no row ${record.entityID} to send`);
    return {
      id: record.postID,
      type: this.postType,
      createdOn: new Date().toISOString(),
      [this.postModelObjectName ?? this.tableName]: [this.modifyPostContent(row)],
    };
  }
}
