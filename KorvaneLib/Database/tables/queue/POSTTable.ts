/*
 * Keeps the queue of creations on top of the shared queue table. The inherited saveData hands each
 * row with the time of its batch to toRecord, and the modDate settled there is what the change
 * query later sorts by.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import type { ChangeQuery } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { ChangeRecordTable } from './ChangeRecordTable';

export const postRecordColumns = [
  new ColumnDefinition('postID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityType', ColumnType.TEXT, false),
  new ColumnDefinition('dependantID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('modDate', ColumnType.TIMESTAMP_MILLISECONDS, false),
  new ColumnDefinition('postBody', ColumnType.TEXT, true),
  /** Given by the database. */
  new ColumnDefinition('autoIncrementingRownumber', ColumnType.INTEGER, true),
] as const;

export type PostRow = RowOf<typeof postRecordColumns>;

/** Creations that wait for their upload, one for each entity. */
export class POSTTable extends ChangeRecordTable<PostRow> {
  constructor() {
    super('POST', types.POST, postRecordColumns, null, null, null);
  }

  /**
   * With a batch time of 1000, a row without a modDate gets 1000, while one that brings 900 or
   * even 0 keeps it, as ?? replaces only null and undefined.
   */
  protected toRecord(row: Entity<PostRow>, batchTime: number): AnyRow {
    return { ...row, dependantID: row.dependantID ?? null, modDate: row.modDate ?? batchTime };
  }

  /**
   * The inherited query names no order; rows that took their date from the same batch tie here.
   */
  override getHandleEntityChangeParams(): ChangeQuery {
    return { entityName: this.tableName, orderBy: 'modDate' };
  }
}
