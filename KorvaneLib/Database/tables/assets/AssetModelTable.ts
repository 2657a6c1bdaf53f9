/*
 * Describes the table of asset models, each pointing to its make by assetMakeID. Besides the table
 * itself it offers a query for pickers and a check for taken names, which looks within one make.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql, type Sql } from '@/platform/database/sql';

export const assetModelColumns = [
  new ColumnDefinition('assetModelID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetMakeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdBy', ColumnType.TEXT, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedBy', ColumnType.TEXT, true),
] as const;

export type AssetModelRow = PatchableRowOf<typeof assetModelColumns>;

export class AssetModelTable extends PatchableTable<AssetModelRow> {
  constructor() {
    super(
      'AssetModel',
      types.AssetModel,
      assetModelColumns,
      'assetModels',
      'create-assetmodel',
      'update-assetmodel',
    );
  }

  /** For pickers: every model of a known make, with the make as its second line. */
  getAssetModelViewsQuery(): Sql {
    // The inner join drops models whose make is null or not stored. The make's name is selected
    // twice, once under its own name and once as the subtitle.
    return sql`
      SELECT AM.*, AMA.name AS assetMakeName, AMA.name AS subtitleText
      FROM AssetModel AM
      JOIN AssetMake AMA ON AMA.assetMakeID = AM.assetMakeID
      ORDER BY AM.name`;
  }

  /** A deleted one counts as missing wherever it was chosen, so its name is free. */
  async hasName(name: string, assetMakeID: string | null): Promise<boolean> {
    // Names compare without regard to ASCII case, so x200 is taken if the make has X200, but
    // another make may use it. A null make equals nothing in SQL, so the answer is then false.
    // IFNULL counts a row with no deleted flag as live.
    const query = sql`SELECT 1 FROM AssetModel
      WHERE name = ${name} COLLATE NOCASE AND assetMakeID = ${assetMakeID} COLLATE NOCASE
        AND IFNULL(deleted, 0) = 0 LIMIT 1`;
    return (await this.db.getItemByQuery2(this.tableName, query)) !== null;
  }
}
