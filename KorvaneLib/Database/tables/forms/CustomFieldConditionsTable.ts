/*
 * Declares the local table of conditions that tie a custom field to a kind of entity, and say
 * whether the field is required there and where it is sorted. The class only hands its columns and
 * message names to the base class, which does the work.
 */
import { ColumnDefinition, ColumnType, type UpdatableRowOf } from '@/KorvaneLib/Database/columns';
import { types } from '@/KorvaneLib/Database/types';
import { UpdatablePatchableTable } from '@/KorvaneLib/Database/UpdatablePatchableTable';

/**
 * The row type below is derived from this list, so a column added or renamed here changes that
 * type too.
 */
export const customFieldConditionColumns = [
  new ColumnDefinition('customFieldConditionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('entityTypeID', ColumnType.INTEGER, false),
  new ColumnDefinition('conditionalEntityTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('conditionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('required', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('sortOrder', ColumnType.INTEGER, false, 0),
] as const;

export type CustomFieldConditionRow = UpdatableRowOf<typeof customFieldConditionColumns>;

export class CustomFieldConditionsTable extends UpdatablePatchableTable<CustomFieldConditionRow> {
  constructor() {
    super(
      'CustomFieldConditions',
      types.CustomFieldConditions,
      customFieldConditionColumns,
      'customFieldConditions',
      'create-customfieldcondition',
      'update-customfieldcondition',
    );
  }
}
