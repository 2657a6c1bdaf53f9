import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const fileColumns = [
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('displayName', ColumnType.TEXT, true),
  new ColumnDefinition('contentType', ColumnType.TEXT, true),
  new ColumnDefinition('imageTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('url', ColumnType.TEXT, false),
  new ColumnDefinition('fileCategoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('fileExtension', ColumnType.TEXT, true),
  new ColumnDefinition('serviceTicketID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formItemID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('urlForPdf', ColumnType.TEXT, true),
  new ColumnDefinition('urlExpirationDateTime', ColumnType.DATETIME, true),
  new ColumnDefinition('guid', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('public', ColumnType.BOOLEAN, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('companyID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('userID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('isFileDelete', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('messageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('productID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formItemIDForTask', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type FileRow = RowOf<typeof fileColumns>;

export class FileTable extends Table<FileRow> {
  constructor() {
    super('File', types.File, fileColumns, 'files', null, null);
  }
}
