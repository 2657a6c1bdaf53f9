import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Entity, RowToSave } from '@/KorvaneLib/Database/DeclaredTable';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { replacedBy } from '@/KorvaneLib/Database/states';
import type { CreationRecord } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { isRecord } from '@/platform/isRecord';
import type { FormItemRow } from './FormItemTable';
import {
  getFormSubmissionsByIDsQuery,
  getFormSubmissionsOfAssetQuery,
  getFormSubmissionsOfAssignmentQuery,
  getFormSubmissionsOfCertificationInstanceQuery,
  getFormSubmissionsOfJobQuery,
  getFormSubmissionsOfTaskQuery,
  getRecentFormSubmissionsQuery,
  type FormSubmissionView,
} from './formSubmissionQueries';
import { saveForAWeek } from './saveForAWeek';

export const formSubmissionColumns = [
  new ColumnDefinition('formSubmissionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('title', ColumnType.TEXT, true),
  new ColumnDefinition('createdBy', ColumnType.TEXT, true),
  new ColumnDefinition('createdByUserID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('failed', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('updatedByUserID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('associatedItemID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('certificationInstanceID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('isSubmitted', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('taskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('totalCount', ColumnType.INTEGER, true),
  new ColumnDefinition('expirationDate', ColumnType.TEXT, true),
  new ColumnDefinition('formTemplateVersion', ColumnType.INTEGER, true),
  new ColumnDefinition('formSubmissionSettings', ColumnType.ARRAY, true),
  new ColumnDefinition('firstSubmittedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('lastSubmittedOn', ColumnType.DATETIME, true),
] as const;

export type FormSubmissionRow = PatchableRowOf<typeof formSubmissionColumns>;

export type BegunDraft = FormSubmissionRow & { firstName: string | null; lastName: string | null };

/** What filling in a form decides. All else, such as its links, may have changed since the form was opened. */
const OWN_FIELDS = [
  'isSubmitted',
  'failed',
  // Who goes on with a draft that was deleted meanwhile keeps the work.
  'deleted',
  'formTemplateVersion',
  'updatedOn',
  'updatedByUserID',
] as const;

/** Whether the server has a reviewed asset already: sent again, its old values would be laid over newer ones. */
const isTold = (reviewed: unknown) =>
  isNonEmptyArray(reviewed) && reviewed.every((one) => isRecord(one) && one.isTold === true);

/** Those that can be gone on with: their template is here, though the office may have withdrawn it. */
const draftsOf = (userID: string) => sql`
  SELECT * FROM FormSubmission S WHERE isSubmitted = 0 AND deleted = 0 AND createdByUserID = ${userID}
    AND EXISTS (SELECT 1 FROM FormTemplate WHERE formTemplateID = S.formTemplateID)`;

/** Forms as people fill them in: drafts and submitted ones. The answers are rows of `FormItem`. */
export class FormSubmissionTable extends PatchableTable<FormSubmissionRow> {
  override readonly indexes = [
    ['taskID'],
    ['jobID'],
    ['assignmentID'],
    ['formTemplateID', 'isSubmitted'],
    ['isSubmitted', 'createdByUserID'],
    ['updatedOn'],
  ];

  /** A submitted form stays submitted, and is nobody's draft to delete. */
  override readonly states = [
    {
      column: 'isSubmitted',
      closes: ['isSubmitted', 'deleted'],
      forAll: 'scenes.forms.submittedmeanwhile',
    },
  ] as const;

  constructor() {
    super(
      'FormSubmission',
      types.FormSubmission,
      formSubmissionColumns,
      'formSubmissions',
      'create-formsubmission',
      'update-formsubmission',
    );
  }

  /** Whatever the device writes itself stays; only `saveOnlineOnlyData` lets rows expire. */
  override augmenterFunction(row: Entity<FormSubmissionRow>, batchTime: number): AnyRow {
    return { ...super.augmenterFunction(row, batchTime), expirationDate: null };
  }

  override saveOnlineOnlyData(rows: readonly Entity<FormSubmissionRow>[]): Promise<void> {
    return saveForAWeek(this, rows);
  }

  /** Templates show how many drafts they have. */
  override async handleModelObjectSaveComplete(): Promise<void> {
    await super.handleModelObjectSaveComplete();
    await this.tables.FormTemplate.refresh('edit');
  }

  // --- The message that creates a form on the server carries all its answers

  /** Every save of an open form is a creation (`forceNew`). It lays only the form's own fields over the stored row. */
  override saveEntity(
    form: RowToSave<FormSubmissionRow>,
    metaData?: unknown,
    forceNew = false,
  ): Promise<void> {
    if (!forceNew) return super.saveEntity(form, metaData);
    return this.inTransaction(({ FormSubmission }) => FormSubmission.saveOverStored(form, metaData));
  }

  private async saveOverStored(form: RowToSave<FormSubmissionRow>, metaData: unknown): Promise<void> {
    const stored = await this.getEntity(this.getEntityID(form));
    const { deleted, isSubmitted } = form;
    const refusal =
      stored && this.closedTo(stored, this.changesOf(stored, { ...stored, deleted, isSubmitted }));
    if (refusal) throw refusal;
    const merged = stored && {
      ...stored,
      ...Object.fromEntries(OWN_FIELDS.map((field) => [field, form[field]])),
      createdByUserID: stored.createdByUserID || form.createdByUserID,
      firstSubmittedOn: stored.firstSubmittedOn || form.firstSubmittedOn,
      lastSubmittedOn: form.isSubmitted ? form.lastSubmittedOn : stored.lastSubmittedOn,
    };
    await super.saveEntity(merged ?? form, metaData, true);
  }

  override async getPostBody(record: CreationRecord, stored?: AnyRow): Promise<AnyRow> {
    const { entityID } = record;
    const submission = stored ?? ((await this.getEntity(entityID)) as AnyRow | null);
    if (!submission) throw new Error(`${this.tableName} has no row ${entityID} to send`);
    const items = await this.db.getData2<AnyRow>(
      'FormItem',
      sql`SELECT * FROM FormItem WHERE formSubmissionID = ${entityID} COLLATE NOCASE
        ORDER BY formItemID COLLATE NOCASE`,
    );
    const replaces = replacedBy(this.states, submission, submission);
    return {
      type: this.postType,
      id: entityID,
      ...(replaces && { replaces }),
      createdOn: new Date().toISOString(),
      formSubmissions: [this.modifyPostContent(submission)],
      formItems: this.extractIDs(items).map(
        ({ signatureData, formItemRelatedEntityValues: reviewed, ...item }) => ({
          ...item,
          value: item.value ?? '',
          ...(isTold(reviewed) ? null : { formItemRelatedEntityValues: reviewed }),
        }),
      ),
    };
  }

  /** Turns the flags and lists of stored answers into true or false and lists, in the rows themselves. */
  extractIDs(items: AnyRow[]): Entity<FormItemRow>[] {
    return items.map((item) => this.tables.FormItem.modifyPostContent(item));
  }

  // --- Lists

  getFormSubmissionViewsRecents(
    ...request: Parameters<typeof getRecentFormSubmissionsQuery>
  ): Promise<FormSubmissionView[]> {
    return this.db.getData2(this.tableName, getRecentFormSubmissionsQuery(...request));
  }

  getFormSubmissionViewsByTask(taskID: string): Promise<FormSubmissionView[]> {
    return this.db.getData2(this.tableName, getFormSubmissionsOfTaskQuery(taskID));
  }

  getFormSubmissionViewsByAssignmentQuery(assignmentID: string): Promise<FormSubmissionView[]> {
    return this.db.getData2(this.tableName, getFormSubmissionsOfAssignmentQuery(assignmentID));
  }

  getFormSubmissionsByJob(jobID: string): Promise<FormSubmissionView[]> {
    return this.db.getData2(this.tableName, getFormSubmissionsOfJobQuery(jobID));
  }

  /** What the device itself knows of an asset's inspections. */
  getFormSubmissionsByAssetOffline(assetID: string, onlyUnsent = false): Promise<FormSubmissionView[]> {
    return this.db.getData2(this.tableName, getFormSubmissionsOfAssetQuery(assetID, onlyUnsent));
  }

  getFormSubmissionsForCertificationInstance(certificationInstanceID: string): Promise<FormSubmissionView[]> {
    const statement = getFormSubmissionsOfCertificationInstanceQuery(certificationInstanceID);
    return this.db.getData2(this.tableName, statement);
  }

  getFormSubmissionsByIDs(formSubmissionIDs: readonly string[]): Promise<FormSubmissionView[]> {
    return this.db.getData2(this.tableName, getFormSubmissionsByIDsQuery(formSubmissionIDs));
  }

  getDrafts(userID: string): Promise<FormSubmissionRow[]> {
    return this.db.getData2(this.tableName, draftsOf(userID));
  }

  countDrafts(userID: string): Promise<number> {
    return this.db.countRows(this.tableName, draftsOf(userID));
  }

  /** With the names of those who have begun them. Those of the given user come first, then the newest. */
  getFormSubmissionDraftsByTemplate(formTemplateID: string, userID?: string | null): Promise<BegunDraft[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT S.*, U.firstName, U.lastName
        FROM FormSubmission S LEFT JOIN User U ON U.userID = S.createdByUserID
        WHERE S.isSubmitted = 0 AND S.deleted = 0 AND S.formTemplateID = ${formTemplateID} COLLATE NOCASE
        ORDER BY IFNULL(S.createdByUserID = ${userID ?? null}, 0) DESC, datetime(S.createdOn) DESC`,
    );
  }
}
