import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const componentTaskRouteColumns = [
  new ColumnDefinition('mobileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('componentTaskID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('routeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('intervalRepetition', ColumnType.INTEGER, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('programComponentTaskRouteID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type ComponentTaskRouteRow = PatchableRowOf<typeof componentTaskRouteColumns>;

export class ComponentTaskRoutesTable extends PatchableTable<ComponentTaskRouteRow> {
  override readonly indexes = [['componentTaskID'], ['routeID']];

  constructor() {
    super(
      'ComponentTaskRoutes',
      types.ComponentTaskRoutes,
      componentTaskRouteColumns,
      'componentTaskRoutes',
      'create-componenttaskroute',
      'update-componenttaskroute',
    );
  }
}
