import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '../../columns';
import { UpdatablePatchableTable } from '../../UpdatablePatchableTable';
import { types } from '../../types';

export const customFieldColumns = [
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('dataType', ColumnType.TEXT, false),
  new ColumnDefinition('customLookupID', ColumnType.UNIQUEIDENTIFIER, true),
] as const;

export type CustomFieldRow = UpdatableRowOf<typeof customFieldColumns>;

export class CustomFieldsTable extends UpdatablePatchableTable<CustomFieldRow> {
  constructor() {
    super('CustomFields', types.CustomFields, customFieldColumns, 'customFields', null, null);
  }
}
