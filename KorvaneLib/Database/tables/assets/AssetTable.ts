import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const assetColumns = [
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('clientID', ColumnType.UNIQUEIDENTIFIER, true),
  /** The unit number as people type it. */
  new ColumnDefinition('unitID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('make', ColumnType.TEXT, true),
  new ColumnDefinition('model', ColumnType.TEXT, true),
  new ColumnDefinition('mileage', ColumnType.TEXT, true),
  new ColumnDefinition('hours', ColumnType.TEXT, true),
  new ColumnDefinition('serialNumber', ColumnType.TEXT, true),
  new ColumnDefinition('vin', ColumnType.TEXT, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetClassID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('nodeImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('notes', ColumnType.TEXT, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('assetGroupIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetMakeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetModelID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('healthScore', ColumnType.INTEGER, true),
  new ColumnDefinition('criticality', ColumnType.INTEGER, true),
  new ColumnDefinition('externalReferenceID', ColumnType.TEXT, false),
  new ColumnDefinition('license', ColumnType.TEXT, false),
  new ColumnDefinition('registrationMonth', ColumnType.INTEGER, false),
  new ColumnDefinition('yearManufactured', ColumnType.INTEGER, false),
  new ColumnDefinition('responsibleEmployeeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('supervisorEmployeeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('cost', ColumnType.REAL, false),
  new ColumnDefinition('dependentProductionValue', ColumnType.REAL, false),
  new ColumnDefinition('fuelConsumption', ColumnType.INTEGER, false),
  new ColumnDefinition('assetStatusID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('createdByUserID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('updatedByUserID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('operationalHoursPerDay', ColumnType.REAL, false),
  new ColumnDefinition('operationalDaysPerYear', ColumnType.REAL, false),
  new ColumnDefinition('hourDate', ColumnType.DATETIME, false),
  new ColumnDefinition('mileageDate', ColumnType.DATETIME, false),
  new ColumnDefinition('purchaseDate', ColumnType.DATETIME, false),
  new ColumnDefinition('listID', ColumnType.TEXT, false),
  new ColumnDefinition('quickbooksStatusCode', ColumnType.TEXT, false),
  new ColumnDefinition('quickbooksMessage', ColumnType.TEXT, false),
  new ColumnDefinition('assetCode', ColumnType.TEXT, false),
] as const;

export type AssetRow = PatchableRowOf<typeof assetColumns>;

export class AssetTable extends PatchableTable<AssetRow> {
  constructor() {
    super('Asset', types.Asset, assetColumns, 'assets', 'create-asset', 'update-asset', EntityTypeID.assets);
  }
}
