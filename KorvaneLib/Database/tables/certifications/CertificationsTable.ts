/*
 * Describes the certifications that people, assets, locations and clients can hold, and lists them
 * with counts of their holdings. A row is also the pattern for new holdings:
 * `createFromCertification` takes the type from it, whether the holding is valid at once, and the
 * basis of its expiry.
 */
import type { ListPage } from '@/KorvaneLib/Database/containsText';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { getCertificationSummariesQuery, type CertificationFilter } from './certificationQueries';

/**
 * `certificationType` decides in which table a holder's name is looked up. In
 * `newCertificationInstanceValidWhen` 0 certifies a new holding at once; with any other value,
 * null included, it waits unless the caller asks to certify now.
 */
export const certificationColumns = [
  new ColumnDefinition('certificationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('renewable', ColumnType.BOOLEAN, false, 0),
  /** The renewal period, counted in units of `frequency`. */
  new ColumnDefinition('interval', ColumnType.INTEGER, true),
  new ColumnDefinition('frequency', ColumnType.INTEGER, true),
  new ColumnDefinition('daysOutToNotify', ColumnType.INTEGER, true),
  new ColumnDefinition('requireForm', ColumnType.BOOLEAN, true),
  new ColumnDefinition('formTemplateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('certificationType', ColumnType.INTEGER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('newCertificationInstanceValidWhen', ColumnType.INTEGER, true),
] as const;

export type CertificationRow = RowOf<typeof certificationColumns>;

/** A certification with the number of its holdings. */
export interface CertificationSummary extends CertificationRow {
  /**
   * The three counts aren't columns of the table. They must come from the summaries query under
   * exactly these names.
   */
  totalCount: number;
  expiredCount: number;
  expiringSoonCount: number;
}

export class CertificationsTable extends Table<CertificationRow> {
  constructor() {
    super(
      'Certifications',
      types.Certifications,
      certificationColumns,
      'certifications',
      null,
      null,
      EntityTypeID.CERTIFICATIONS,
    );
  }

  getCertificationSummaries(
    filter?: CertificationFilter | null,
    page?: ListPage,
  ): Promise<CertificationSummary[]> {
    // The row type is taken from the declared return type and isn't checked against the SQL, so a
    // column renamed in the query has to be renamed in `CertificationSummary` too.
    return this.db.getData2(this.tableName, getCertificationSummariesQuery(filter, page));
  }
}
