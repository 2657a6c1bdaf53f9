import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const certificationInstanceColumns = [
  new ColumnDefinition('certificationInstanceID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('certificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, false),
  new ColumnDefinition('entityID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('certifiedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('expiresOn', ColumnType.DATE, true),
  new ColumnDefinition('notifyOn', ColumnType.DATE, true),
  new ColumnDefinition('revokedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('requiredFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('optionalFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('forNewRequiredFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('forNewOptionalFormTemplateIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('currentSubmittedFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('nextSubmittedFormIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('originalCertifiedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CertificationInstanceRow = PatchableRowOf<typeof certificationInstanceColumns>;

export class CertificationInstancesTable extends PatchableTable<CertificationInstanceRow> {
  override readonly indexes = [['certificationID'], ['entityID']];

  constructor() {
    super(
      'CertificationInstances',
      types.CertificationInstances,
      certificationInstanceColumns,
      'certificationInstances',
      'create-certificationInstance',
      'update-certificationInstance',
    );
  }
}
