/*
 * Keeps the values that can be picked for a custom lookup and serves them to selection lists. A
 * list is narrowed to one lookup by its ID and searched by the text people see. Two small queries
 * help when a value is added: one gives its place in the order, the other tells whether its text
 * is taken.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { SelectionListRequest } from '@/KorvaneLib/Database/SelectableTable';
import { types } from '@/KorvaneLib/Database/types';
import { getDisplayValueExistsQuery, getNextSortOrderQuery } from './customFieldQueries';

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

export interface LookupValueRequest extends Omit<SelectionListRequest, 'filters'> {
  /** The lookup that is picked from. */
  filters?: SelectionListRequest['filters'] | { customLookupID?: string | null };
}

export class CustomLookupValuesTable extends PatchableTable<CustomLookupValueRow> {
  /**
   * The index carries NOCASE because SQLite uses an index for a comparison only if their
   * collations agree.
   */
  override readonly indexes = [['customLookupID COLLATE NOCASE', 'value']];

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

  /** Where a new value of this lookup stands. */
  async getNextSortOrder(customLookupID: string): Promise<number> {
    const statement = getNextSortOrderQuery(customLookupID);
    const row = await this.db.getItemByQuery2<{ next: number }>(this.tableName, statement);
    // Falls back to 0 when the query returns no row or a null.
    return row?.next ?? 0;
  }

  async displayValueExists(customLookupID: string, displayValue: string): Promise<boolean> {
    const statement = getDisplayValueExistsQuery(customLookupID, displayValue);
    // Only the presence of a row counts; its content isn't read.
    return (await this.db.getItemByQuery2(this.tableName, statement)) !== null;
  }

  override getSelectionListItemSearchColumns(): string[] {
    return ['displayValue'];
  }

  override getSelectionListItems({ filters, ...request }: LookupValueRequest = {}): Promise<AnyRow[]> {
    // Missing filters give a null lookup ID, and the request is then still filtered by that null
    // instead of going out unfiltered.
    const { customLookupID = null } = (filters ?? {}) as { customLookupID?: string | null };
    // The filter is built anew from the lookup ID alone, so other conditions in the caller's
    // filters are dropped, while the rest of the request is passed on.
    return super.getSelectionListItems({ ...request, filters: new Filter('customLookupID', customLookupID) });
  }
}
