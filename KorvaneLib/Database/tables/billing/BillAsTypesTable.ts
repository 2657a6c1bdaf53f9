/*
 * Declares the columns of the bill-as types and offers three reads on top of the generic `Table`.
 * Each read passes its arguments to a query builder, runs the SQL through `db.getData2` under the
 * name of this table and returns the rows as they come.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import {
  type ClientPrice,
  getClientPricesQuery,
  getBillAsTypesForTimers,
  getBillAsTypesOnForJobTemplateQuery,
  type BillAsTypeUnitView,
  type BillAsTypeChoice,
} from './billAsTypeQueries';

/**
 * References are stored as an id with a text column beside it, such as `billAsCategoryID` and
 * `billAsCategory`.
 */
export const billAsTypeColumns = [
  new ColumnDefinition('billAsTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('billAsCategoryID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billAsCategory', ColumnType.TEXT, true),
  new ColumnDefinition('assignmentTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assignmentType', ColumnType.TEXT, true),
  new ColumnDefinition('assetClassID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetClass', ColumnType.TEXT, true),
  new ColumnDefinition('isActive', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('isBillable', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('formTemplates', ColumnType.ARRAY, true),
  new ColumnDefinition('fieldAccessible', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('includeInProductionSchedule', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('includeTaskTimers', ColumnType.BOOLEAN, true, 0),
] as const;

/**
 * Follows the columns above, so a column added there appears here too.
 */
export type BillAsTypeRow = RowOf<typeof billAsTypeColumns>;

export class BillAsTypesTable extends Table<BillAsTypeRow> {
  constructor() {
    super('BillAsTypes', types.BillAsTypes, billAsTypeColumns, 'billAsTypes', null, null);
  }

  /**
   * A missing client, search text or list of pairs is passed on as it is: the query builder
   * decides what it means.
   */
  getBillAsTypeBillingUnitOfMeasureViews(
    clientID: string | null | undefined,
    searchString?: string | null,
    selectedPairs?: readonly (readonly [unknown, unknown])[] | null,
  ): Promise<BillAsTypeUnitView[]> {
    // The element type is taken from the declared return type and not checked against the SQL, so
    // `BillAsTypeUnitView` has to change together with the query.
    return this.db.getData2(this.tableName, getBillAsTypesForTimers(clientID, searchString, selectedPairs));
  }

  /** What a client pays for a unit of anything, also of what is on a template alone. */
  getClientPrices(clientID: string | null): Promise<ClientPrice[]> {
    return this.db.getData2(this.tableName, getClientPricesQuery(clientID));
  }

  /**
   * Unlike the client, the template is required.
   */
  getBillAsTypesOnForJobTemplate(
    jobTemplateID: string,
    clientID: string | null | undefined,
  ): Promise<BillAsTypeChoice[]> {
    return this.db.getData2(this.tableName, getBillAsTypesOnForJobTemplateQuery(jobTemplateID, clientID));
  }
}
