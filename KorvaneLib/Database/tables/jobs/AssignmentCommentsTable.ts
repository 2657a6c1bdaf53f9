/*
 * Holds the comments on line items in a local table, with the queries that read and write them.
 * The column list is the source of the row type, and the joined view extends that type with the
 * writer's name. Reading goes through one query that looks the name up in Employee at that moment.
 * Writing takes a whole batch through a single transaction.
 */
import { translator } from '@/app/strings/translator';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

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

export interface AssignmentCommentView extends AssignmentCommentRow {
  /** The writer's; not everybody in the office is an employee. */
  employeeFirstName: string | null;
  employeeLastName: string | null;
}

/** What people write about a line item. A comment is never changed. */
export class AssignmentCommentsTable extends Table<AssignmentCommentRow> {
  /**
   * Serves getAssignmentCommentViews, which looks comments up by assignmentID.
   */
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
  override getEntityName(isMultiSelect?: boolean): string {
    // The count only picks the singular or the plural form; 2 stands for any larger number.
    return translator('global.entities.assignmentcomments', { count: isMultiSelect ? 2 : 1 });
  }

  /** Newest first. */
  getAssignmentCommentViews(assignmentID: string): Promise<AssignmentCommentView[]> {
    // The left join keeps comments whose employeeID matches no employee, with both names null; an
    // inner join would drop them. datetime() brings the stored text into one form before sorting,
    // so that times written in different ways still sort by moment. A createdOn that it can't read
    // becomes null and sorts last.
    return this.db.getData2(
      this.tableName,
      sql`SELECT AC.*, E.firstName AS employeeFirstName, E.lastName AS employeeLastName
        FROM AssignmentComments AC
        LEFT JOIN Employee E ON E.employeeID = AC.employeeID
        WHERE AC.deleted = 0 AND AC.assignmentID = ${assignmentID}
        ORDER BY datetime(AC.createdOn) DESC`,
    );
  }

  /** All of them or none, so that a failed save can be repeated. */
  saveAssignmentComments(comments: readonly WholeRow<AssignmentCommentRow>[]): Promise<void> {
    // The saves go through the table that the transaction hands in, not through `this`. They run
    // one after another in the order given, and the first that throws ends the loop.
    return this.inTransaction(async ({ AssignmentComments }) => {
      for (const comment of comments) await AssignmentComments.saveEntity(comment);
    });
  }
}
