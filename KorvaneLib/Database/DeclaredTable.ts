import type { StoredRow } from '@/platform/database/contract';
import type { Sql } from '@/platform/database/sql';
import { type ColumnDefinition, namesRows } from './columns';
import {
  type AnyRow,
  asText,
  diff,
  isSameID,
  isTrue,
  parseList,
  toServerForm,
  toStoredForm,
  toStoredValue,
} from './conversions';
import { DatabaseBase, type QueryOperations } from './DatabaseBase';
import { crossedGroups } from './groups';
import { type ListEdit, listEditOf } from './lists';
import type { Tables } from './registry';
import { replacedBy, type State } from './states';
import type { Type } from './types';

/** A row as screens hold and change it: known columns, and whatever they add for themselves. */
export type Entity<Row> = Partial<Row> & AnyRow;

/** An entity with every column: a new record or a stored row, perhaps with changes laid over it. */
export type WholeRow<Row> = Row & AnyRow;

/** What a save takes. It writes every column, so none may be left out; an undefined one is stored as null. */
export type RowToSave<Row> = { [Column in keyof Row]: Row[Column] | undefined } & AnyRow;

/** What a table is made of, and how its rows change form between the database, the screens and the server. */
export abstract class DeclaredTable<Row extends object = AnyRow> {
  readonly columns: readonly string[];
  readonly isPatchable: boolean;
  /** In the database the first of them alone is the key. */
  readonly primaryKeyColumns: string;
  /** Rows may have been fetched for a while only; they go when their `expirationDate` has passed. */
  readonly expirable: boolean;
  /** Rows for which this holds are still needed: they outlast their time, and a fresh download of all data. */
  readonly isNeeded: Sql | null = null;
  /** The key under which a creation's body carries the row. */
  postModelObjectName: string | null;
  /**
   * Columns that hold only together, such as start and end. Where two people have changed one of a group each, all of it
   * is as the later one saw it. What no editor sets, or shows otherwise than it is stored, such as a name of today, looks
   * like somebody's change: it mustn't bring others along.
   */
  readonly groups: readonly (readonly (keyof Row & string)[])[] = [];
  /** How far its rows can come. Whoever changes what a state closes says which one he knew. */
  readonly states: readonly State<keyof Row & string>[] = [];
  /** Column lists with an ordinary index of their own. Sorting without regard to case needs "name COLLATE NOCASE". */
  readonly indexes: readonly (readonly string[])[] = [];

  /** Inside a transaction both of these belong to it. Table code reaches data through them and nothing else. */
  readonly db: QueryOperations = DatabaseBase;
  tables!: Tables;

  constructor(
    readonly tableName: string,
    readonly type: Type,
    readonly columnDefinitions: readonly ColumnDefinition[],
    readonly modelObject: string | null,
    readonly postType: string | null,
    readonly patchType: string | null,
    readonly entityTypeID?: number,
  ) {
    if (modelObject === undefined || postType === undefined || patchType === undefined) {
      throw new Error(`Table constructor missing parameter(s) for table: ${tableName}`);
    }
    this.columns = columnDefinitions.map((column) => column.columnName);
    this.isPatchable = this.columns.includes('patchID') && type.primaryKey !== 'patchID';
    this.primaryKeyColumns = this.isPatchable ? `${type.primaryKey},patchID` : type.primaryKey;
    this.expirable = this.columns.includes('expirationDate');
    this.postModelObjectName = modelObject;
  }

  setTables(tables: Tables): void {
    this.tables = tables;
  }

  findColumnDefinition(columnName: string): ColumnDefinition | undefined {
    return this.columnDefinitions.find((column) => column.columnName === columnName);
  }

  async getEntity(id: unknown): Promise<Row | null> {
    const stored = await this.db.getByID(this, id);
    return stored && this.toEntity(stored);
  }

  /** A stored row as `getEntity` gives it, in a copy of its own. */
  protected toEntity(stored: StoredRow): Row {
    return { ...stored } as Row;
  }

  getEntityID(row: Entity<Row>): string {
    return (row as AnyRow)[this.type.primaryKey] as string;
  }

  getSourceName(): string | null {
    return this.modelObject && this.modelObject.charAt(0).toUpperCase() + this.modelObject.slice(1);
  }

  getDisplayName(row: Entity<Row>): string {
    return this.type.displayName
      .split(',')
      .map((column) => (row as AnyRow)[column] ?? '')
      .join(' ')
      .trim();
  }

  /** `getDisplayName` as an SQL expression, of which columns may be missing: a search finds what lists show. */
  displayNameQuery(columns: ReadonlySet<string>): string {
    const named = this.type.displayName.split(',').filter((column) => columns.has(column));
    return named.length > 1
      ? `TRIM(${named.map((column) => `IFNULL(${column}, '')`).join(" || ' ' || ")})`
      : (named[0] ?? "''");
  }

  getEntityName(_isMultiSelect?: boolean): string {
    throw new Error(`getEntityName() is not overridden for entityType: ${this.tableName}`);
  }

  /** The stored form, in which changes are found. */
  _cleanEntity(entity: Entity<Row>, columns = this.columnDefinitions): AnyRow {
    return toStoredForm(columns, entity);
  }

  /**
   * The new values of the columns in which two forms of a row differ. A flag that nobody has set yet is not set, and an id
   * in other letters names the same row.
   */
  changesOf(before: Entity<Row>, after: Entity<Row>): AnyRow {
    const columns = this.columnDefinitions.filter(
      ({ columnName }) => before[columnName] !== after[columnName],
    );
    const stored = this._cleanEntity(before, columns);
    const changes = diff(stored, this._cleanEntity(after, columns));
    for (const { columnName, columnType } of columns) {
      if (columnType[1] !== 'TEXT' || !(columnName in changes)) continue;
      const [old, now] = [stored[columnName], changes[columnName]];
      if (namesRows(columnName) ? isSameID(old, now) : asText(old) === asText(now))
        delete changes[columnName];
    }
    return changes;
  }

  /** The form in which a row is handed to the database. All rows of one write share the batch time. */
  augmenterFunction(row: Entity<Row>, batchTime: number): AnyRow {
    const augmented: AnyRow = {};
    for (const { columnName, columnType } of this.columnDefinitions) {
      const value = (row as AnyRow)[columnName];
      if (columnType[0] === 'BOOLEAN') augmented[columnName] = isTrue(value);
      else if (columnType[0] === 'ARRAY') augmented[columnName] = parseList(value);
      else if (value !== undefined) augmented[columnName] = toStoredValue(columnType[0], value);
    }
    if (this.isPatchable) {
      augmented.patchID ||= 0;
      augmented.modDate ||= batchTime;
    }
    return augmented;
  }

  modifyPostContent(row: AnyRow): AnyRow {
    return toServerForm(this.columnDefinitions, row);
  }

  modifyPatchContent(changes: AnyRow): AnyRow {
    return toServerForm(this.columnDefinitions, changes);
  }

  getPrePatchBody(entityID: string, storedRow: AnyRow, entity: Entity<Row>): AnyRow {
    const changes = this.modifyPatchContent(this.changesOf(storedRow as Entity<Row>, entity));
    const lists = this.listEditsOf(storedRow, changes);
    const together = this.togetherWith(changes, storedRow, entity);
    const replaces = replacedBy(this.statesOf(storedRow as Entity<Row>), storedRow, changes);
    return {
      patchEntityKey: this.modelObject,
      patch: { id: entityID, type: this.patchType, createdOn: new Date().toISOString(), changes },
      ...(Object.keys(lists).length > 0 && { lists }),
      ...(together && { together }),
      ...(replaces && { replaces }),
    };
  }

  /** The `states` of a row like this. */
  statesOf(_row: Entity<Row>): readonly State[] {
    return this.states;
  }

  /** The `groups` of a row that was read like this. */
  protected groupsOf(_row: Entity<Row>): readonly (readonly string[])[] {
    return this.groups;
  }

  /** What the person sees beside his changes, with the groups that hold these together: others may have changed it meanwhile. */
  private togetherWith(
    changes: AnyRow,
    before: AnyRow,
    entity: Entity<Row>,
  ): { groups: unknown; seen: AnyRow } | null {
    const rowGroups = this.groupsOf(before as Entity<Row>);
    const whole = crossedGroups(rowGroups, Object.keys(changes), () => true);
    const columns = this.columnDefinitions.filter(
      ({ columnName }) => whole.has(columnName) && !(columnName in changes),
    );
    if (columns.length === 0) return null;
    const groups = rowGroups.filter((group) => group.some((column) => whole.has(column)));
    return { groups, seen: this.modifyPatchContent(this._cleanEntity(entity, columns)) };
  }

  /**
   * What was added to the changed lists and taken away: the server's may hold what others have added meanwhile. A list
   * that comes with another column of its group, as contacts do with their client, replaces whatever is there.
   */
  private listEditsOf(storedRow: AnyRow, changes: AnyRow): Record<string, ListEdit> {
    const replaced = this.groupsOf(storedRow as Entity<Row>)
      .filter((group) => group.filter((column) => column in changes).length > 1)
      .flat();
    const edits = this.columnDefinitions
      .filter(({ columnName, columnType }) => columnType[0] === 'ARRAY' && columnName in changes)
      .filter(({ columnName }) => !replaced.includes(columnName))
      .map(({ columnName: name }) => [name, listEditOf(parseList(storedRow[name]), changes[name])] as const);
    return Object.fromEntries(edits.filter((edit): edit is [string, ListEdit] => edit[1] !== null));
  }
}
