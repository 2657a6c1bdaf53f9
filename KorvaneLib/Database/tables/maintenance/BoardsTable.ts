import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const boardColumns = [
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('editable', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('boardColumns', ColumnType.ARRAY, true),
  new ColumnDefinition('newBoardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('moveCompletedWorkOrders', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('deletedDate', ColumnType.DATETIME, true),
  new ColumnDefinition('deletedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deletedBy', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('team', ColumnType.TEXT, true),
  new ColumnDefinition('teamID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('frequency', ColumnType.TEXT, true),
  new ColumnDefinition('frequencyID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('isWorkedDurationMinutes', ColumnType.BOOLEAN, false, 0),
] as const;

export type BoardRow = RowOf<typeof boardColumns>;

export class BoardsTable extends Table<BoardRow> {
  constructor() {
    super('Boards', types.Boards, boardColumns, 'boards', null, null);
  }
}
