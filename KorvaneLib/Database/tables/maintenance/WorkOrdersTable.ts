import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const workOrderColumns = [
  new ColumnDefinition('workOrderID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('board', ColumnType.TEXT, true),
  new ColumnDefinition('displayID', ColumnType.INTEGER, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('nextDue', ColumnType.DATETIME, true),
  new ColumnDefinition('completedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('asset', ColumnType.TEXT, true),
  new ColumnDefinition('projectID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('project', ColumnType.TEXT, true),
  new ColumnDefinition('dueOn', ColumnType.DATETIME, true),
  new ColumnDefinition('closed', ColumnType.BOOLEAN, true),
  new ColumnDefinition('closedDate', ColumnType.DATETIME, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('region', ColumnType.TEXT, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('location', ColumnType.TEXT, true),
  new ColumnDefinition('recommendedRoleID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('routeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('route', ColumnType.TEXT, true),
  new ColumnDefinition('jobID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('jobDisplay', ColumnType.TEXT, true),
  new ColumnDefinition('priority', ColumnType.INTEGER, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('lastViewedTime', ColumnType.TEXT, true),
  new ColumnDefinition('externalID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('loggedTime', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('dueAt', ColumnType.INTEGER, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
] as const;

export type WorkOrderRow = UpdatableRowOf<typeof workOrderColumns>;

export class WorkOrdersTable extends UpdatablePatchableTable<WorkOrderRow> {
  override readonly indexes = [['boardID'], ['assetID'], ['jobID']];

  constructor() {
    super(
      'WorkOrders',
      types.WorkOrders,
      workOrderColumns,
      'workOrders',
      'create-workorder',
      'update-workorder',
      EntityTypeID.WORK_ORDER,
    );
  }
}
