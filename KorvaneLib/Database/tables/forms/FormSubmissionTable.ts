import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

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

export class FormSubmissionTable extends PatchableTable<FormSubmissionRow> {
  override readonly indexes = [['taskID'], ['jobID'], ['formTemplateID'], ['certificationInstanceID']];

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
}
