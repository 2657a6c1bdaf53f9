import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

  /** The categories without a parent that hold anything. Capital letters come before small ones. */
  getFormTemplateCatagoriesByTopLevel(): Promise<FormTemplateCategoryRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM FormTemplateCategory C
        WHERE C.categoryID IS NULL AND (
          EXISTS (SELECT 1 FROM FormTemplate WHERE formTemplateCategoryID = C.formTemplateCategoryID)
          OR EXISTS (SELECT 1 FROM FormTemplateCategory WHERE categoryID = C.formTemplateCategoryID))
        ORDER BY C.name`,
    );
  }

  getFormTemplateCatagoriesByCategoryID(categoryID: string): Promise<FormTemplateCategoryRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM FormTemplateCategory WHERE categoryID = ${categoryID} COLLATE NOCASE
        ORDER BY name COLLATE NOCASE`,
    );
  }
}
