import type { ColumnSchema, SqlValue } from '@/platform/database/contract';

/** Logical type first, storage type second. Code compares the logical one. */
export const ColumnType = {
  BOOLEAN: ['BOOLEAN', 'INTEGER'],
  DATE: ['DATE', 'TEXT'],
  DATETIME: ['DATETIME', 'TEXT'],
  INTEGER: ['INTEGER', 'INTEGER'],
  REAL: ['REAL', 'REAL'],
  TEXT: ['TEXT', 'TEXT'],
  ARRAY: ['ARRAY', 'TEXT'],
  TIMESTAMP_MILLISECONDS: ['TIMESTAMP', 'TEXT'],
  UNIQUEIDENTIFIER: ['UNIQUEIDENTIFIER', 'TEXT'],
} as const;

type ColumnTypes = typeof ColumnType;
export type ColumnTypePair = ColumnTypes[keyof ColumnTypes];

/** One column of a local table, declared once: the schema, the row's type and the conversions follow from it. */
export class ColumnDefinition<
  Name extends string = string,
  Pair extends ColumnTypePair = ColumnTypePair,
> implements ColumnSchema {
  constructor(
    readonly columnName: Name,
    readonly columnType: Pair,
    readonly allowNull: boolean,
    /** What a new record gets. */
    readonly defaultValue: SqlValue = null,
  ) {
    if (columnName === undefined || columnType === undefined || allowNull === undefined) {
      throw new Error(`Column Definition constructor missing parameter(s) for column: ${columnName}`);
    }
  }
}

/** A flag as it may be met: 0 and 1 come from the database, true and false from screens and the server. */
export type Flag = boolean | number;

/** Somebody may have spelt an id here in other letters than its row has it. So `holdsID` looks it up, and these can't. */
export interface IDList<ID = string> extends Array<ID> {
  includes(takeHoldsID: never): boolean;
  indexOf(takeHoldsID: never): number;
  lastIndexOf(takeHoldsID: never): number;
}

type ValueOf<Pair extends ColumnTypePair> = Pair extends ColumnTypes['BOOLEAN']
  ? Flag
  : Pair extends ColumnTypes['ARRAY']
    ? string | unknown[]
    : Pair extends ColumnTypes['INTEGER'] | ColumnTypes['REAL']
      ? number
      : Pair extends ColumnTypes['TIMESTAMP_MILLISECONDS']
        ? string | number
        : string;

/** The row type of a column list. Nothing is declared NOT NULL but the key, so every value may be null. */
export type RowOf<Columns extends readonly ColumnDefinition[]> = {
  [Column in Columns[number] as Column['columnName']]:
    | (Column extends ColumnDefinition<`${string}IDs`, ColumnTypes['ARRAY']>
        ? string | IDList<unknown>
        : ValueOf<Column['columnType']>)
    | null;
};

export const patchColumns = [
  new ColumnDefinition('patchID', ColumnType.TIMESTAMP_MILLISECONDS, false, 0),
  new ColumnDefinition('modDate', ColumnType.TIMESTAMP_MILLISECONDS, false),
] as const;

export const updateColumns = [
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

/** The row type of a `PatchableTable` with these columns of its own. */
export type PatchableRowOf<Columns extends readonly ColumnDefinition[]> = RowOf<Columns> &
  RowOf<typeof patchColumns>;

/** The row type of an `UpdatablePatchableTable` with these columns of its own. */
export type UpdatableRowOf<Columns extends readonly ColumnDefinition[]> = PatchableRowOf<Columns> &
  RowOf<typeof updateColumns>;

/** Whether a column or field holds ids. An asset's `unitID` is none: people type it, and its letters count. */
export const namesRows = (column: string): boolean => /^id$|IDs?$/.test(column) && !/unitID$/i.test(column);
