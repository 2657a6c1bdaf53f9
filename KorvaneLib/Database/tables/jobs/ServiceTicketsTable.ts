/*
 * Declares the service tickets and builds the message that creates one on the server. The message
 * is put together from two tables: the ticket's own row and the assignments that carry its id. It
 * is read from the database at the moment of sending, so it can contain only what has been stored
 * and marked by then.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { CreationRecord } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * The two display flags and `deleted` can't be null and are declared with 0, so a ticket stored
 * without them doesn't leave their meaning open.
 */
export const serviceTicketColumns = [
  new ColumnDefinition('serviceTicketID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('signedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('signaturePrintedName', ColumnType.TEXT, true),
  new ColumnDefinition('displayID', ColumnType.INTEGER, true),
  new ColumnDefinition('additionalInformation', ColumnType.TEXT, true),
  new ColumnDefinition('editedAdditionalInformation', ColumnType.TEXT, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('signatureFileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('showBreakdown', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('includeTimeOnTicket', ColumnType.BOOLEAN, false, 0),
] as const;

export type ServiceTicketRow = PatchableRowOf<typeof serviceTicketColumns>;

/**
 * What customers sign when work is done. A ticket is made once and never changed. Its create message alone tells the
 * server which line items it completes, so store those, marked, before the ticket and in the same transaction.
 */
export class ServiceTicketsTable extends PatchableTable<ServiceTicketRow> {
  override readonly indexes = [['jobID']];

  constructor() {
    super(
      'ServiceTickets',
      types.ServiceTickets,
      serviceTicketColumns,
      'serviceTickets',
      'create-serviceticket',
      null,
    );
  }

  override modifyPostContent(row: AnyRow): AnyRow {
    // The ticket's `displayID` is left out of what is sent. The rest pattern makes a new object,
    // so the one from the base class isn't altered.
    const { displayID: _, ...content } = super.modifyPostContent(row);
    return content;
  }

  override async getPostBody(
    { entityID }: Pick<CreationRecord, 'entityID'>,
    stored?: AnyRow,
  ): Promise<AnyRow> {
    const { Assignments } = this.tables;
    // Finds the line items by the ticket id stored on them. If three assignments were marked with
    // this ticket, three are sent; one that is marked only after this read is missing from the
    // message.
    const lineItems = await this.db.getFilteredData<AnyRow>({
      table: Assignments,
      filter: new Filter('serviceTicketID', entityID),
    });
    // A caller that already holds the row can pass it and save a read. Otherwise it is fetched,
    // and a missing row stops the sending with an error, so no message goes out without its
    // ticket.
    const ticket = stored ?? ((await this.getEntity(entityID)) as AnyRow | null);
    if (!ticket) throw new Error(`${this.tableName} has no row ${entityID} to send`);
    // The message's own `createdOn` is taken from the ticket's `updatedOn`. The ticket itself
    // travels below, as a list of one.
    return {
      id: ticket.serviceTicketID,
      createdOn: ticket.updatedOn,
      type: this.postType,
      // What another customer has signed for meanwhile stays on that ticket.
      replaces: { serviceTicketID: null },
      assignments: lineItems.map((lineItem) => Assignments.modifyPostContent(lineItem)),
      serviceTickets: [this.modifyPostContent(ticket)],
    };
  }
}
