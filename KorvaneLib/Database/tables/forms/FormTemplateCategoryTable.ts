/*
 * Keeps the tree of form template categories and reads it one level at a time: first the roots,
 * then the children of a given category. Both queries share a recursive condition that climbs from
 * the live templates through categoryID to their ancestors, so a deleted category is still
 * returned while a live template lies in or below it.
 */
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

/** A live template lies in category C or below it: then nothing else leads there, though the office has deleted C. */
const leadsToTemplate = sql`C.formTemplateCategoryID IN (
  WITH RECURSIVE holder(id) AS (
    SELECT formTemplateCategoryID FROM FormTemplate WHERE deleted = 0
    UNION SELECT P.categoryID FROM FormTemplateCategory P JOIN holder ON P.formTemplateCategoryID = holder.id)
  SELECT id FROM holder WHERE id IS NOT NULL)`;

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
    // AND binds tighter than OR, so a root that leads to no live template must itself be live and
    // have a live child. UNION keeps each ID once, which ends the climb even if parents form a
    // loop.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM FormTemplateCategory C
        WHERE C.categoryID IS NULL AND (${leadsToTemplate} OR C.deleted = 0 AND EXISTS (
          SELECT 1 FROM FormTemplateCategory WHERE categoryID = C.formTemplateCategoryID AND deleted = 0))
        ORDER BY C.name`,
    );
  }

  getFormTemplateCatagoriesByCategoryID(categoryID: string): Promise<FormTemplateCategoryRow[]> {
    // Unlike at the top level, a live category is listed here even when it is empty. The
    // parentheses keep the OR from reaching the children of other categories.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM FormTemplateCategory C
        WHERE C.categoryID = ${categoryID} COLLATE NOCASE AND (C.deleted = 0 OR ${leadsToTemplate})
        ORDER BY C.name COLLATE NOCASE`,
    );
  }
}
