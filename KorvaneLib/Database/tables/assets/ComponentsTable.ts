import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const componentColumns = [
  new ColumnDefinition('componentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetSectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('lifeExpectancyUnitOfMeasureID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('make', ColumnType.TEXT, true),
  new ColumnDefinition('model', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.TEXT, true),
  new ColumnDefinition('applicationQuantity', ColumnType.INTEGER, true),
  new ColumnDefinition('cost', ColumnType.REAL, true),
  new ColumnDefinition('rebuildCost', ColumnType.REAL, true),
  new ColumnDefinition('age', ColumnType.INTEGER, true),
  new ColumnDefinition('lifeExpectancy', ColumnType.TEXT, true),
  new ColumnDefinition('electricalEnergyConsumption', ColumnType.TEXT, true),
  new ColumnDefinition('fuelEnergyConsumption', ColumnType.TEXT, true),
  new ColumnDefinition('nodeImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentImageID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('location', ColumnType.TEXT, true),
  new ColumnDefinition('fileIDs', ColumnType.ARRAY, true),
  new ColumnDefinition('programComponentID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type ComponentRow = UpdatableRowOf<typeof componentColumns>;

export class ComponentsTable extends UpdatablePatchableTable<ComponentRow> {
  override readonly indexes = [['assetID'], ['assetSectionID']];

  constructor() {
    super(
      'Components',
      types.Components,
      componentColumns,
      'components',
      'create-component',
      'update-component',
      EntityTypeID.components,
    );
  }
}
