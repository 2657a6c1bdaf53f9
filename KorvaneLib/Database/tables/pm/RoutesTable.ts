import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const routeColumns = [
  new ColumnDefinition('routeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('routeName', ColumnType.TEXT, false),
  new ColumnDefinition('recurrenceID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('lastCompletedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('nextDue', ColumnType.DATETIME, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('recommendedRoleID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('boardID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('programRouteID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('startMileage', ColumnType.INTEGER, true),
  new ColumnDefinition('startHours', ColumnType.INTEGER, true),
  new ColumnDefinition('generateManually', ColumnType.BOOLEAN, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
] as const;

export type RouteRow = RowOf<typeof routeColumns>;

export class RoutesTable extends Table<RouteRow> {
  constructor() {
    super('Routes', types.Routes, routeColumns, 'routes', null, null);
  }
}
