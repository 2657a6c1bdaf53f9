import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const assignmentCommentColumns = [
  new ColumnDefinition('assignmentCommentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assignmentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignment', ColumnType.TEXT, true),
  new ColumnDefinition('parentAssignmentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('comment', ColumnType.TEXT, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('employee', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('commentType', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('taggedEmployees', ColumnType.ARRAY, true),
  new ColumnDefinition('adminUnread', ColumnType.BOOLEAN, true, 0),
] as const;

export type AssignmentCommentRow = RowOf<typeof assignmentCommentColumns>;

export class AssignmentCommentsTable extends Table<AssignmentCommentRow> {
  override readonly indexes = [['assignmentID']];

  constructor() {
    super(
      'AssignmentComments',
      types.AssignmentComments,
      assignmentCommentColumns,
      'assignmentComments',
      'create-assignmentcomment',
      null,
    );
  }
}
