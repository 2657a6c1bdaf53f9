/*
 * Declares a local table of custom field values in which each row carries the field's name and
 * data type beside the value itself. The class has no logic of its own and leaves reading and
 * saving to its base class.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const customFieldValueColumns = [
  new ColumnDefinition('fieldValueMobileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('fieldObjectID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('conditionalObjectID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('conditionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('required', ColumnType.BOOLEAN, false),
  new ColumnDefinition('itemID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('dataType', ColumnType.TEXT, false),
  new ColumnDefinition('value', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('customLookupID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('customLookup', ColumnType.TEXT, true),
] as const;

export type CustomFieldValueRow = PatchableRowOf<typeof customFieldValueColumns>;

/**
 * Null stands where other tables name their create and update messages, so this table has none to
 * give. Values that people edit in custom field views are saved through `FieldValues` instead.
 */
export class CustomFieldValuesTable extends PatchableTable<CustomFieldValueRow> {
  constructor() {
    super(
      'CustomFieldValues',
      types.CustomFieldValues,
      customFieldValueColumns,
      'customFieldValues',
      null,
      null,
    );
  }
}
