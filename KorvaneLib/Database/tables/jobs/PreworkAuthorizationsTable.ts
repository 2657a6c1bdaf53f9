/*
 * Declares the table of prework authorizations and lists them for a job. Each row can point to a
 * job and, once taken up, to a service ticket; the settings on the class tell the base class about
 * both links. Reading goes through a separate query builder, which narrows the list by time frame
 * or ticket.
 */
import type { TimeFrame } from '@/app/store/laborAndPartsFilterReducer';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import {
  getListOfPreworkAuthorizations,
  type PreworkAuthorizationView,
} from './getListOfPreworkAuthorizations';

/**
 * `startOfService` and `signedOn` are TEXT here, while `createdOn` and `updateOn` are DATETIME. In
 * ServiceTickets `signedOn` is a DATETIME, so don't assume that values can be carried over between
 * the two tables unchanged.
 */
export const preworkAuthorizationColumns = [
  new ColumnDefinition('preworkAuthorizationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('startOfService', ColumnType.TEXT, true),
  new ColumnDefinition('signedOn', ColumnType.TEXT, true),
  new ColumnDefinition('signaturePrintedName', ColumnType.TEXT, true),
  new ColumnDefinition('additionalInformation', ColumnType.TEXT, true),
  new ColumnDefinition('editedAdditionalInformation', ColumnType.TEXT, true),
  new ColumnDefinition('serviceTicketID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  /** The server's spelling. */
  new ColumnDefinition('updateOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('signatureFileID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type PreworkAuthorizationRow = PatchableRowOf<typeof preworkAuthorizationColumns>;

/** What customers sign before work starts. The service ticket that closes the work takes it up. */
export class PreworkAuthorizationsTable extends PatchableTable<PreworkAuthorizationRow> {
  /**
   * Each inner list is one index, given as columns or expressions. This one serves look-ups of a
   * job's authorizations.
   */
  override readonly indexes = [['jobID']];
  /** It stays with the ticket that has taken it up: another customer's signature stands under that. */
  override readonly states = [
    {
      column: 'serviceTicketID',
      closes: ['serviceTicketID'],
      forAll: 'utils.alerts.messages.billedmeanwhile',
    },
  ] as const;

  /**
   * Names the column that points to the parent row and the table in which that row lives.
   */
  protected override readonly partOf = { jobID: 'Jobs' } as const;

  constructor() {
    super(
      'PreworkAuthorizations',
      types.PreworkAuthorizations,
      preworkAuthorizationColumns,
      'preworkAuthorizations',
      'create-preworkauthorization',
      'update-preworkauthorization',
    );
  }

  /** Those of a job, or of one of its service tickets, by start of service. */
  getPreworkAuthorizations(
    jobID: string,
    timeFrame?: Partial<TimeFrame> | null,
    serviceTicketID?: string | null,
  ): Promise<PreworkAuthorizationView[]> {
    // Time frame and ticket go to the builder as they come, null or undefined included; without a
    // ticket, the request is for the whole job.
    return this.db.getData2(
      this.tableName,
      getListOfPreworkAuthorizations(jobID, timeFrame, serviceTicketID),
    );
  }
}
