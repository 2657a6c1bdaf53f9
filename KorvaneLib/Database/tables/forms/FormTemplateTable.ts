/*
 * Keeps the form templates and reads them for three uses: the list that listeners get, the
 * templates that an assignment requires, and those of one category with their drafts. Both counts
 * of open forms are subqueries on FormSubmission, worked out when the rows are read, so a template
 * without such forms still appears, with 0.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { containsID } from '@/KorvaneLib/Database/fragments';
import { type ChangeQuery, Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { raw, sql } from '@/platform/database/sql';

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

export interface FormTemplateDraftView extends FormTemplateRow {
  /**
   * Not a stored column: the query for a category works it out.
   */
  draftCount: number;
}

export class FormTemplateTable extends Table<FormTemplateRow> {
  override readonly indexes = [['formTemplateCategoryID']];

  constructor() {
    super('FormTemplate', types.FormTemplate, formTemplateColumns, 'formTemplates', null, null);
  }

  /** Everybody who listens gets all templates, each with the number of its open forms, deleted ones included. */
  override getHandleEntityChangeParams(): ChangeQuery {
    // Deleted forms are counted here but not in draftCount: two live drafts and a deleted one give
    // 3 here and 2 there. The subquery refers to FormTemplate by its table name, so the outer
    // query must not give it an alias.
    const count = `(SELECT COUNT(*) FROM FormSubmission S
      WHERE S.formTemplateID = FormTemplate.formTemplateID AND S.isSubmitted = 0) AS count`;
    return {
      entityName: this.tableName,
      columns: ['formTemplateID', 'formTemplateCategoryID', 'name', count],
      orderBy: 'name',
    };
  }

  getFormTemplatesRequiredByAssignment(assignmentID: string): Promise<FormTemplateRow[]> {
    // One assignment holds a list of template IDs in a single column, so the join tests membership
    // instead of equality. Here raw makes F.formTemplateID a column reference and not a bound
    // text. Templates that were deleted since are returned as well.
    return this.db.getData2(
      this.tableName,
      sql`SELECT F.* FROM Assignments A
        JOIN FormTemplate F ON ${containsID('A.requiredFormIDs', raw('F.formTemplateID'))}
        WHERE A.assignmentID = ${assignmentID}`,
    );
  }

  /** The templates of a category; without one, those outside every category. */
  getFormTemplateDraftViewsByFormTemplateCategoryID(
    formTemplateCategoryID?: string | null,
  ): Promise<FormTemplateDraftView[]> {
    // IS treats two nulls as equal, where = would match no row. A missing or empty ID is turned
    // into null first, so one query serves both cases. Deleted templates aren't filtered out.
    return this.db.getData2(
      this.tableName,
      sql`SELECT F.*, (
          SELECT COUNT(*) FROM FormSubmission S
          WHERE S.formTemplateID = F.formTemplateID AND S.isSubmitted = 0 AND S.deleted = 0
        ) AS draftCount
        FROM FormTemplate F
        WHERE F.formTemplateCategoryID IS ${formTemplateCategoryID || null}
        ORDER BY F.name COLLATE NOCASE`,
    );
  }
}
