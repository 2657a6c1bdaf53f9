/*
 * Describes the table of asset statuses, which can be created and updated from the device. The
 * column list gives both the row type and the table its columns.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

/**
 * The column named order is a reserved word in SQL, so handwritten queries must quote it.
 */
export const assetStatusColumns = [
  new ColumnDefinition('assetStatusID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, false),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('order', ColumnType.INTEGER, true),
] as const;

export type AssetStatusRow = PatchableRowOf<typeof assetStatusColumns>;

export class AssetStatusTable extends PatchableTable<AssetStatusRow> {
  constructor() {
    super(
      'AssetStatus',
      types.AssetStatus,
      assetStatusColumns,
      'assetStatuses',
      'create-assetStatus',
      'update-assetStatus',
    );
  }
}
