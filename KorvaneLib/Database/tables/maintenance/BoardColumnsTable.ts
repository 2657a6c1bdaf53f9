import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const boardColumnColumns = [
  new ColumnDefinition('boardColumnID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardStatusID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardStatus', ColumnType.TEXT, true),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('order', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type BoardColumnRow = RowOf<typeof boardColumnColumns>;

export class BoardColumnsTable extends Table<BoardColumnRow> {
  constructor() {
    super('BoardColumns', types.BoardColumns, boardColumnColumns, 'boardColumns', null, null);
  }
}
