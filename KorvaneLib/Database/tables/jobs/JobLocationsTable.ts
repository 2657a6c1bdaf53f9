/*
 * Keeps the places where jobs happen and reads them in two ways. For choosing a location, a query
 * and a default filter leave out those without a name. For locations already known by ID, a lookup
 * returns them with the abbreviation of their state and applies no such limits.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Filter, type AnyFilter } from '@/KorvaneLib/Database/Filter';
import { inList } from '@/KorvaneLib/Database/fragments';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { raw, sql, type Sql } from '@/platform/database/sql';

/**
 * jobIDs is an array, so several jobs can share one location.
 */
export const jobLocationColumns = [
  new ColumnDefinition('jobLocationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('jobIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('street', ColumnType.TEXT, true),
  new ColumnDefinition('street2', ColumnType.TEXT, true),
  new ColumnDefinition('city', ColumnType.TEXT, true),
  new ColumnDefinition('postalCode', ColumnType.TEXT, true),
  new ColumnDefinition('stateID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('countryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('latitude', ColumnType.REAL, true),
  new ColumnDefinition('longitude', ColumnType.REAL, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type JobLocationRow = RowOf<typeof jobLocationColumns>;

export interface JobLocationView extends JobLocationRow {
  /** The state's; null without one. */
  abbreviation: string | null;
}

/** The locations that a job can take place at, each with the name of its state as `state`. */
export const getJobLocationsSelectionListQuery = (): Sql =>
  raw(`SELECT JL.*, S.name AS state FROM JobLocations JL
    LEFT JOIN States S ON S.stateID = JL.stateID AND S.deleted = 0
    WHERE JL.name != '' AND JL.deleted = 0
    ORDER BY JL.name COLLATE NOCASE, JL.street COLLATE NOCASE`);

export class JobLocationsTable extends Table<JobLocationRow> {
  constructor() {
    super(
      'JobLocations',
      types.JobLocations,
      jobLocationColumns,
      'jobLocations',
      'create-joblocation',
      'update-joblocation',
    );
  }
  /** Locations without a name are never offered. */
  override getSelectionListItemDefaultFilters(): AnyFilter {
    // Null and the empty text are different values in SQL, so each needs a filter of its own. The
    // selection query above manages with one condition, because comparing null with != is not true
    // either and drops the row.
    const named = [new Filter('name', '', true, true), new Filter('name', null, true, true)];
    // The names are an addition to the base class's own limits on what is offered, not a
    // replacement for them.
    return this.offeredRows()!.and(named);
  }

  getJobLocationsByLocationIDs(locationIDs: readonly string[]): Promise<JobLocationView[]> {
    // Unlike the selection list, this also returns locations that are deleted or have no name, and
    // it takes the abbreviation from deleted states too. An ID that isn't found is simply absent,
    // a repeated ID gives one row, and no order is set, so match the results by jobLocationID and
    // not by position.
    return this.db.getData2(
      this.tableName,
      sql`SELECT JL.*, S.abbreviation FROM JobLocations JL
        LEFT JOIN States S ON S.stateID = JL.stateID
        WHERE JL.jobLocationID IN (${inList(locationIDs)})`,
    );
  }
}
