/*
 * Declares the columns of the app's menu options and a table that adds no queries of its own. The
 * row type is derived from the column list, so a change there reaches both the table and the code
 * that uses its rows.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const appMenuOptionColumns = [
  new ColumnDefinition('appMenuOptionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fileTagID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('iconFileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('order', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type AppMenuOptionRow = RowOf<typeof appMenuOptionColumns>;

export class AppMenuOptionsTable extends Table<AppMenuOptionRow> {
  constructor() {
    // The two nulls stand where patchable tables name their create and update requests; this table
    // has neither.
    super('AppMenuOptions', types.AppMenuOptions, appMenuOptionColumns, 'appMenuOptions', null, null);
  }
}
