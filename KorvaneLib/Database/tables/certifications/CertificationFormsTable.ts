/*
 * Stores which form templates belong to a certification and reads them back by its id.
 * `createFromCertification` copies the result into a new holding, so that a later change of these
 * rows leaves the lists of existing holdings as they were.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

/**
 * `forNewOnly` and `required` together sort a template into one of the four lists of a holding.
 */
export const certificationFormColumns = [
  new ColumnDefinition('certificationFormID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('certificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('required', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('forNewOnly', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type CertificationFormRow = PatchableRowOf<typeof certificationFormColumns>;

/** The forms that a certification asks for. */
export class CertificationFormsTable extends PatchableTable<CertificationFormRow> {
  /**
   * SQLite can use an index for a comparison only if their collations agree, so this NOCASE must
   * match the one in `getCertificationForms`.
   */
  override readonly indexes = [['certificationID COLLATE NOCASE']];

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

  getCertificationForms(certificationID: string): Promise<CertificationFormRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM CertificationForms WHERE certificationID = ${certificationID} COLLATE NOCASE`,
    );
  }
}
