/*
 * Describes the table of asset makes, whose rows can be created and updated on the device, and
 * answers whether a make's name is already taken. The column list is the source of the row type
 * and of the columns passed to the base.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const assetMakeColumns = [
  new ColumnDefinition('assetMakeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdBy', ColumnType.TEXT, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedBy', ColumnType.TEXT, true),
] as const;

export type AssetMakeRow = PatchableRowOf<typeof assetMakeColumns>;

export class AssetMakeTable extends PatchableTable<AssetMakeRow> {
  constructor() {
    super(
      'AssetMake',
      types.AssetMake,
      assetMakeColumns,
      'assetMakes',
      'create-assetmake',
      'update-assetmake',
    );
  }

  /** A deleted one counts as missing wherever it was chosen, so its name is free. */
  async hasName(name: string): Promise<boolean> {
    // Both conditions must hold for the same row, so a deleted make with this name does not block
    // it. One matching row settles the question, and null means the name is free.
    const filter = new Filter('name', name).and([this.offeredRows()!]);
    return (await this.db.getFilteredItem({ table: this, filter })) !== null;
  }
}
