import { ColumnDefinition, ColumnType, type PatchableRowOf } from '../../columns';
import { PatchableTable } from '../../PatchableTable';
import { types } from '../../types';

export const fieldValueColumns = [
  new ColumnDefinition('fieldValueID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('customFieldID', ColumnType.UNIQUEIDENTIFIER, false),
  /** The entity that the value belongs to, of whichever kind. */
  new ColumnDefinition('itemID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('value', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type FieldValueRow = PatchableRowOf<typeof fieldValueColumns>;

export class FieldValuesTable extends PatchableTable<FieldValueRow> {
  override readonly indexes = [['itemID']];

  constructor() {
    super(
      'FieldValues',
      types.FieldValues,
      fieldValueColumns,
      'fieldValues',
      'create-fieldvalue',
      'update-fieldvalue',
    );
  }
}
