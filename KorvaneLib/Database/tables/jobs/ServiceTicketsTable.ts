import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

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
}
