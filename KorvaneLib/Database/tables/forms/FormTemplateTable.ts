import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const formTemplateColumns = [
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('formTemplateCategoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('title', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('formSections', ColumnType.TEXT, true),
  new ColumnDefinition('formSettings', ColumnType.TEXT, true),
  new ColumnDefinition('version', ColumnType.INTEGER, true),
] as const;

export type FormTemplateRow = RowOf<typeof formTemplateColumns>;

export class FormTemplateTable extends Table<FormTemplateRow> {
  constructor() {
    super('FormTemplate', types.FormTemplate, formTemplateColumns, 'formTemplates', null, null);
  }
}
