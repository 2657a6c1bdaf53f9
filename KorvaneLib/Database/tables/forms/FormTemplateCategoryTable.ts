import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const formTemplateCategoryColumns = [
  new ColumnDefinition('formTemplateCategoryID', ColumnType.UNIQUEIDENTIFIER, false),
  /** The parent category. */
  new ColumnDefinition('categoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, false),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type FormTemplateCategoryRow = RowOf<typeof formTemplateCategoryColumns>;

export class FormTemplateCategoryTable extends Table<FormTemplateCategoryRow> {
  constructor() {
    super(
      'FormTemplateCategory',
      types.FormTemplateCategory,
      formTemplateCategoryColumns,
      'formTemplateCategories',
      null,
      null,
    );
  }
}
