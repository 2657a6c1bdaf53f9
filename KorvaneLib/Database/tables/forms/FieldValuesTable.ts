import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { isNonEmptyArray } from '@/KorvaneLib/Database/lists';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import {
  getFieldValueByNameQuery,
  getFieldValueViewsQuery,
  getStoredValueQuery,
  isValid,
} from './customFieldQueries';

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

/** A value as screens hold it. */
export interface FieldValueView extends Omit<Partial<FieldValueRow>, 'value'> {
  /** Number fields hold a number until it's stored. */
  value?: string | number | null;
  /** What a list shows for the value. */
  displayValue?: string | null;
  /** Editors mark what they change; nothing else is saved. */
  edited?: boolean;
}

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

  /** Those of a program's task reach the machines that follow it. */
  protected override async afterEdit(rows: readonly FieldValueRow[]): Promise<void> {
    const programs = await this.db.getData2<{ programID: string }>(
      'ProgramComponentTasks',
      sql`SELECT DISTINCT C.programID FROM ProgramComponentTasks T
        JOIN ProgramComponents C ON C.programComponentID = T.programComponentID
        WHERE T.programComponentTaskID IN (${inList(rows.map((row) => row.itemID))})`,
    );
    if (programs.length > 0)
      await this.tables.ProgramDebts.owe(inList(programs.map(({ programID }) => programID)));
  }

  getFieldValueViews(itemID: string): Promise<FieldValueView[]> {
    return this.db.getData2(this.tableName, getFieldValueViewsQuery(itemID));
  }

  getFieldValueByCustomFieldNameAndItem(name: string, itemID: string): Promise<FieldValueRow | null> {
    return this.db.getItemByQuery2(this.tableName, getFieldValueByNameQuery(name, itemID));
  }

  async saveFieldValues(values: readonly FieldValueView[] | null | undefined): Promise<void> {
    const edited = values?.filter((value) => value.edited);
    if (!isNonEmptyArray(edited)) return;
    await this.inTransaction(async ({ FieldValues }) => {
      for (const edit of edited) {
        const stored = await FieldValues.getStoredValue(edit);
        if (stored) {
          const value = edit.value as FieldValueRow['value'];
          await FieldValues.changeEntity(stored.fieldValueID!, { value });
        } else await FieldValues.saveEntity(edit as WholeRow<FieldValueRow>);
      }
    });
  }

  /** Found by item and field: since an editor made a new value, the office may have filled the same field. */
  getStoredValue({ itemID, customFieldID }: FieldValueView): Promise<FieldValueRow | null> {
    return this.db.getItemByQuery2(this.tableName, getStoredValueQuery(itemID!, customFieldID!));
  }

  /** The custom values of many items; those of deleted fields stay out. */
  getFieldValuesByItems(itemIDs: readonly (string | null)[]): Promise<FieldValueRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT V.* FROM FieldValues V
        JOIN CustomFields F ON F.customFieldID = V.customFieldID AND F.deleted = 0
        WHERE V.itemID IN (${inList(itemIDs)}) AND ${isValid}`,
    );
  }

  /** Gives the target the custom values of the source; those of deleted fields stay behind. */
  cloneFieldValues(sourceID: string, targetID: string): Promise<void> {
    return this.inTransaction(async ({ FieldValues }) => {
      const values = await FieldValues.getFieldValuesByItems([sourceID]);
      const copies = values.map(async (value) => ({
        ...(await FieldValues.cloneEntity({ ...value })),
        itemID: targetID,
      }));
      await FieldValues.saveNewEntities(await Promise.all(copies));
    });
  }
}
