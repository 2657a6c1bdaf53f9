/*
 * Stores the answers of forms, one row for each, and reads, keeps or removes them by their
 * submission. Each row passes through the augmenter, which turns the answer into storable text and
 * clears the expiry date. Answers fetched only for a while take another path that lets them
 * expire, until `keepFormItems` makes them permanent. `FormSubmissionTable` reads these rows when
 * it builds the message for the server.
 */
import { FormComponentType } from '@/app/constants/formQuestions';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Entity } from '@/KorvaneLib/Database/DeclaredTable';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { saveForAWeek } from './saveForAWeek';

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

/**
 * A list such as ['a', 'b'] becomes the text ["a","b"], and an empty one becomes [], whatever the
 * type of question. Other answers pass unchanged, apart from checkboxes.
 */
function toStoredAnswer(value: unknown, componentType: unknown): unknown {
  if (Array.isArray(value)) return JSON.stringify(value);
  // A checkbox holding true, 1 or nothing at all is stored as 'true', 'true' or 'false'. Text is
  // left alone because Boolean('false') is true, which would turn a stored 'false' into 'true' on
  // the next save.
  if (componentType === FormComponentType.CHECKBOX && typeof value !== 'string')
    return String(Boolean(value));
  return value;
}

/** The answers of forms. They go to the server with their submission. */
export class FormItemTable extends Table<FormItemRow> {
  /**
   * The submission index has the same NOCASE collation as the queries below, which lets SQLite use
   * it for them.
   */
  override readonly indexes = [['formSubmissionID COLLATE NOCASE'], ['value COLLATE NOCASE']];

  constructor() {
    super('FormItem', types.FormItem, formItemColumns, 'formItems', null, null);
  }

  /** Whatever the device writes itself stays; only `saveOnlineOnlyData` lets rows expire. */
  override augmenterFunction(row: Entity<FormItemRow>, batchTime: number): AnyRow {
    // The answer and the expiry date come after the spread, so they replace what the base class
    // made of them.
    return {
      ...super.augmenterFunction(row, batchTime),
      value: toStoredAnswer(row.value, row.componentType),
      expirationDate: null,
    };
  }

  override saveOnlineOnlyData(rows: readonly Entity<FormItemRow>[]): Promise<void> {
    return saveForAWeek(this, rows);
  }

  getFormItems(formSubmissionID: string): Promise<FormItemRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM FormItem WHERE formSubmissionID = ${formSubmissionID} COLLATE NOCASE`,
    );
  }

  /** Answers that were fetched for a while stay once their form is saved here, also those that nobody has touched. */
  keepFormItems(formSubmissionID: string): Promise<void> {
    // Rows without an expiry date are left out of the update, so calling this again for a form
    // that is already kept changes nothing.
    return this.db.updateEntities(
      this.tableName,
      sql`UPDATE FormItem SET expirationDate = NULL
        WHERE formSubmissionID = ${formSubmissionID} COLLATE NOCASE AND expirationDate IS NOT NULL`,
    );
  }

  /** On this device alone. */
  deleteFormItemsByFormSubmission(formSubmissionID: string): Promise<void> {
    // The rows are removed outright, since this table has no `deleted` column to mark them with.
    return this.db.native.deleteEntitiesByQuery(
      this.tableName,
      sql`DELETE FROM FormItem WHERE formSubmissionID = ${formSubmissionID} COLLATE NOCASE`,
    );
  }
}
