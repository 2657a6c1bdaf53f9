/*
 * Reads maintenance routes together with the number of tasks on them. The count isn't stored: one
 * shared SQL fragment computes it for both queries, which select from Routes as R and differ in
 * which routes they return.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { isListedComponent } from './scheduleQueries';

/**
 * The constant assertion keeps this list a tuple, from which RowOf derives the row type. A column
 * is therefore declared here and nowhere else.
 */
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

/**
 * A route as the queries below return it. The alias in their SQL must match the name of the count
 * field, because nothing else connects the two.
 */
export interface RouteView extends RouteRow {
  routeID: string;
  /** The tasks that the route lists, whatever assets they are for. */
  componentTaskCount: number;
}

/**
 * Refers to R from the query around it, so it fits only where Routes has that alias. The entry on
 * the route, the task and the asset must all be live: of three entries, one for a deleted task,
 * two are counted. A route without tasks gets 0 instead of dropping out.
 */
const componentTaskCount = sql`(
  SELECT COUNT(*) FROM ComponentTaskRoutes CTR2
  JOIN ComponentTasks ct ON ct.componentTaskID = CTR2.componentTaskID AND ct.deleted = 0
  JOIN Components C ON C.componentID = ct.componentID AND ${isListedComponent}
  JOIN Asset A ON A.assetID = C.assetID AND A.deleted = 0
  WHERE CTR2.routeID = R.routeID AND CTR2.deleted = 0)`;

export class RoutesTable extends Table<RouteRow> {
  constructor() {
    super('Routes', types.Routes, routeColumns, 'routes', null, null);
  }

  /**
   * Routes with a count of 0 are included here, unlike in the query by asset group.
   */
  getRouteViews(): Promise<RouteView[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT R.*, ${componentTaskCount} AS componentTaskCount FROM Routes R
        ORDER BY R.routeName COLLATE NOCASE`,
    );
  }

  /** The routes with live tasks that assets of the group have, or had, a task on. */
  getRouteViewsByAssetGroup(assetGroupID: string): Promise<RouteView[]> {
    // The inner query only picks routes, and IN keeps a route single however many of its tasks
    // match. It ignores the deleted flags of tasks and route entries, so past tasks qualify too.
    // The count then covers the whole route: with one task of the group and four of other assets
    // it is 5.
    return this.db.getData2(
      this.tableName,
      // Without MATERIALIZED each route is counted twice, for the condition and for the column.
      sql`WITH counted AS MATERIALIZED (
          SELECT R.*, ${componentTaskCount} AS componentTaskCount FROM Routes R
          WHERE R.routeID IN (
            SELECT CTR.routeID FROM AssetGroupAsset AGA
            JOIN AssetGroups AG ON AG.assetGroupID = AGA.assetGroupID
            JOIN Asset A ON A.assetID = AGA.assetID
            JOIN Components C ON C.assetID = A.assetID AND C.deleted = 0
            JOIN ComponentTasks CT ON CT.componentID = C.componentID
            JOIN ComponentTaskRoutes CTR ON CTR.componentTaskID = CT.componentTaskID
            WHERE AGA.assetGroupID = ${assetGroupID}))
        SELECT * FROM counted WHERE componentTaskCount > 0
        ORDER BY routeName`,
    );
  }
}
