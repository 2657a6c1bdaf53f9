import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const customLookupValueColumns = [
  new ColumnDefinition('customLookupValueID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('customLookupID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('value', ColumnType.TEXT, true),
  new ColumnDefinition('displayValue', ColumnType.TEXT, true),
  new ColumnDefinition('isDefaultValue', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('displayOrder', ColumnType.INTEGER, true, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type CustomLookupValueRow = PatchableRowOf<typeof customLookupValueColumns>;

export class CustomLookupValuesTable extends PatchableTable<CustomLookupValueRow> {
  override readonly indexes = [['customLookupID']];

  constructor() {
    super(
      'CustomLookupValues',
      types.CustomLookupValues,
      customLookupValueColumns,
      'customLookupValues',
      'create-customlookupvalue',
      'update-customlookupvalue',
    );
  }
}
