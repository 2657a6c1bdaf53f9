import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const formItemColumns = [
  new ColumnDefinition('formItemID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('formSubmissionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('isOutdated', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('componentType', ColumnType.TEXT, true),
  new ColumnDefinition('value', ColumnType.TEXT, true),
  new ColumnDefinition('display', ColumnType.TEXT, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('isRequired', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('isVisible', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('taskDesc', ColumnType.TEXT, true),
  new ColumnDefinition('taskLead', ColumnType.TEXT, true),
  new ColumnDefinition('taskDRIs', ColumnType.ARRAY, true),
  new ColumnDefinition('visibleInPDF', ColumnType.INTEGER, true),
  new ColumnDefinition('shouldSendWorkOrder', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('hasAttachment', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('shouldSendNotification', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('signatureData', ColumnType.TEXT, true),
  new ColumnDefinition('employeeRoles', ColumnType.ARRAY, true),
  new ColumnDefinition('expirationDate', ColumnType.TEXT, true),
  new ColumnDefinition('formItemRelatedEntityValues', ColumnType.ARRAY, true),
] as const;

export type FormItemRow = RowOf<typeof formItemColumns>;

export class FormItemTable extends Table<FormItemRow> {
  override readonly indexes = [['formSubmissionID']];

  constructor() {
    super('FormItem', types.FormItem, formItemColumns, 'formItems', null, null);
  }
}
