/*
 * Describes the table of colours for asset health, each with the range of scores it stands for.
 * The column list feeds the row type and the constructor alike.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * A score picks the row whose range holds it: with the rows of the asset test, 50 falls in 50 to
 * 100 and gives green, while an asset without a score gets the colour kept at -1 to -1.
 */
export const assetHealthEventColorColumns = [
  new ColumnDefinition('assetHealthEventColorID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('hexCode', ColumnType.TEXT, false),
  new ColumnDefinition('minValue', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('maxValue', ColumnType.INTEGER, false, 0),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type AssetHealthEventColorRow = RowOf<typeof assetHealthEventColorColumns>;

export class AssetHealthEventColorTable extends Table<AssetHealthEventColorRow> {
  constructor() {
    super(
      'AssetHealthEventColor',
      types.AssetHealthEventColor,
      assetHealthEventColorColumns,
      'assetHealthEventColors',
      null,
      null,
    );
  }
}
