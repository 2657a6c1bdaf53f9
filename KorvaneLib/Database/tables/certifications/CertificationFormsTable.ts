import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const certificationFormColumns = [
  new ColumnDefinition('certificationFormID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('certificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('required', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('forNewOnly', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type CertificationFormRow = PatchableRowOf<typeof certificationFormColumns>;

export class CertificationFormsTable extends PatchableTable<CertificationFormRow> {
  constructor() {
    super(
      'CertificationForms',
      types.CertificationForms,
      certificationFormColumns,
      'certificationForms',
      null,
      null,
    );
  }
}
