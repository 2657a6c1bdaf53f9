import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { inList } from '@/KorvaneLib/Database/fragments';
import { Table } from '@/KorvaneLib/Database/Table';
import type { LocationRow } from '@/KorvaneLib/Database/tables/reference/LocationTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import type { AssetRow } from './AssetTable';

export const assetLocationColumns = [
  new ColumnDefinition('assetLocationID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('locationID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type AssetLocationRow = RowOf<typeof assetLocationColumns>;

/** A location at which the asset was, with the moment of its coming there. */
export interface AssetLocationView extends LocationRow {
  assetLocationID: string;
  assetID: string;
  assetLocationUpdatedOn: string | null;
  stateAbbreviation: string | null;
}

export class AssetLocationTable extends Table<AssetLocationRow> {
  override readonly indexes = [['assetID']];

  constructor() {
    super(
      'AssetLocation',
      types.AssetLocation,
      assetLocationColumns,
      'assetLocations',
      'create-assetlocation',
      null,
    );
  }

  /** Where the asset has been, the latest place first. Deleted locations were places too. */
  getAssetLocationViews(assetID: string): Promise<AssetLocationView[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT L.*, H.assetLocationID, H.assetID, H.updatedOn AS assetLocationUpdatedOn,
        S.abbreviation AS stateAbbreviation
        FROM AssetLocation H JOIN Location L ON L.locationID = H.locationID
      LEFT JOIN States S ON S.stateID = L.stateID
        WHERE H.assetID = ${assetID}
        ORDER BY DATETIME(H.updatedOn) DESC, H.rowid DESC`,
    );
  }

  /** Adds to the asset's history that it was moved, or taken off its location. */
  async saveAssetLocation(assetID: string, locationID: string | null): Promise<void> {
    await this.saveEntity({ ...(await this.getNewRecord()), assetID, locationID });
  }

  /** Whether any live asset stands at a location. */
  async hasAssets(locationID: string): Promise<boolean> {
    const one = sql`SELECT assetID FROM Asset WHERE locationID = ${locationID} AND deleted = 0 LIMIT 1`;
    return (await this.db.getItemByQuery2('Asset', one)) !== null;
  }

  /** The live assets at a location, however many, but for those already at hand. */
  getOtherAssetsAtLocation(locationID: string, assetIDs: readonly string[]): Promise<AssetRow[]> {
    return this.db.getData2(
      'Asset',
      sql`SELECT * FROM Asset
        WHERE locationID = ${locationID} AND deleted = 0 AND assetID NOT IN (${inList(assetIDs)})`,
    );
  }
}
