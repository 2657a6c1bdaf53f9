/*
 * Declares the columns of the AssetType table, derives the row type from that one list, and adds a
 * check for whether a row already bears a given name.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';

/** Characters. */
export const ASSET_TYPE_NAME_MAX_LENGTH = 64;

export const assetTypeColumns = [
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
] as const;

export type AssetTypeRow = RowOf<typeof assetTypeColumns>;

export class AssetTypeTable extends Table<AssetTypeRow> {
  constructor() {
    super('AssetType', types.AssetType, assetTypeColumns, 'assetTypes', 'create-assettype', null);
  }

  /** Names are stored with the blanks that were typed around them. */
  async hasName(name: string): Promise<boolean> {
    // Blanks are trimmed on both sides and NOCASE ignores case for ASCII letters only: ' pump '
    // finds a stored 'Pump ', but 'é' does not find 'É'.
    const query = sql`SELECT 1 FROM AssetType WHERE TRIM(name) = ${name.trim()} COLLATE NOCASE LIMIT 1`;
    return (await this.db.getItemByQuery2(this.tableName, query)) !== null;
  }
}
