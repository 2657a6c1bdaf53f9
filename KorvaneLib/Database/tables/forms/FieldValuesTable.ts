import { sql } from '../../../../platform/database/sql';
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

  /** Gives the target the custom values of the source; those of deleted fields stay behind. */
  cloneFieldValues(sourceID: string, targetID: string): Promise<void> {
    return this.inTransaction(async ({ FieldValues }) => {
      const values = await FieldValues.db.getData2<FieldValueRow>(
        FieldValues.tableName,
        sql`SELECT V.customFieldID, V.value FROM FieldValues V
          JOIN CustomFields F ON F.customFieldID = V.customFieldID AND F.deleted = 0
          WHERE V.itemID = ${sourceID}`,
      );
      for (const { customFieldID, value } of values) {
        const copy = await FieldValues.getNewRecord();
        await FieldValues.saveEntity({ ...copy, itemID: targetID, customFieldID, value }, undefined, true);
      }
    });
  }
}
