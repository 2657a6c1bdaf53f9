import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { containsID, inList } from '@/KorvaneLib/Database/fragments';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { AssetRow } from '@/KorvaneLib/Database/tables/assets/AssetTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql, type Sql } from '@/platform/database/sql';

export const assetGroupColumns = [
  new ColumnDefinition('assetGroupID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('type', ColumnType.TEXT, true),
  /** The group's name. */
  new ColumnDefinition('description', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('parentID', ColumnType.TEXT, true),
  new ColumnDefinition('code', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.TEXT, true),
  new ColumnDefinition('assetMapFileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('xHealthCoordinate', ColumnType.REAL, true),
  new ColumnDefinition('yHealthCoordinate', ColumnType.REAL, true),
  new ColumnDefinition('sequenceNumber', ColumnType.INTEGER, false, 0),
] as const;

export type AssetGroupRow = PatchableRowOf<typeof assetGroupColumns>;

/** A group on the map of its parent, in the colour of its worst asset. */
export interface AssetGroupPoint extends AssetGroupRow {
  assetCount: number;
  /** The lowest of its live assets; null when none has one. */
  healthScore: number | null;
  hexCode: string | null;
}

function getAssetGroupPointsQuery(parentID: string): Sql {
  const ofGroup = sql`FROM AssetGroupAsset aga JOIN Asset a ON a.assetID = aga.assetID AND a.deleted = 0
    WHERE aga.assetGroupID = ag.assetGroupID`;
  return sql`
    SELECT ag.*, ec.hexCode
    FROM (
      SELECT ag.*,
        (SELECT COUNT(*) ${ofGroup}) AS assetCount, (SELECT MIN(a.healthScore) ${ofGroup}) AS healthScore
      FROM AssetGroups ag
      WHERE ag.parentID = ${parentID} AND ag.xHealthCoordinate IS NOT NULL
    ) ag
    LEFT JOIN AssetHealthEventColor ec ON IFNULL(ag.healthScore, -1) BETWEEN ec.minValue AND ec.maxValue`;
}

export interface AssetGroupListItem extends AssetGroupRow {
  /** 1 when other groups stand under it. */
  hasChildren: number;
}

function getAssetGroupsQuery(): Sql {
  return sql`
    SELECT ag.*, EXISTS (SELECT 1 FROM AssetGroups p WHERE p.parentID = ag.assetGroupID) AS hasChildren
    FROM AssetGroups ag
    ORDER BY ag.description COLLATE NOCASE`;
}

/** A group with its parent (2), grandparent (3) and great-grandparent (4), as far as there are any. */
export interface AssetGroupParents extends AssetGroupRow {
  parent2ID: string | null;
  parent2Description: string | null;
  parent3ID: string | null;
  parent3Description: string | null;
  parent4ID: string | null;
  parent4Description: string | null;
}

export type StoredAssetGroup = AssetGroupRow & { assetGroupID: string };

/** What a row shows of an asset. */
export type AssetLabel = { assetID: string } & Pick<AssetRow, 'unitID' | 'description' | 'assetImageID'>;

/** An asset without any list is not among them: its groups are unknown. */
const isUngrouped = sql`assetGroupIDs = '[]' AND deleted = 0`;

const assetLabels = (condition: Sql) => sql`
  SELECT assetID, unitID, description, assetImageID FROM Asset WHERE ${condition}
  ORDER BY unitID COLLATE NOCASE, description COLLATE NOCASE`;

export class AssetGroupsTable extends PatchableTable<AssetGroupRow> {
  override readonly indexes = [['parentID']];

  constructor() {
    super(
      'AssetGroups',
      types.AssetGroups,
      assetGroupColumns,
      'assetGroups',
      'create-assetgroup',
      'update-assetgroup',
    );
  }

  getAssetGroupPoints(parentID: string): Promise<AssetGroupPoint[]> {
    return this.db.getData2(this.tableName, getAssetGroupPointsQuery(parentID));
  }

  getAssetGroups(): Promise<AssetGroupListItem[]> {
    return this.db.getData2(this.tableName, getAssetGroupsQuery());
  }

  /** The groups right under a group, or without one those at the top. */
  getSubgroups(parentID: string | null): Promise<StoredAssetGroup[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM AssetGroups WHERE parentID IS ${parentID} COLLATE NOCASE
        ORDER BY description COLLATE NOCASE`,
    );
  }

  /** By the assets' own lists, so that one put into the group on this device is among them at once. */
  getAssetsInGroup(assetGroupID: string): Promise<AssetLabel[]> {
    return this.db.getData2(
      'Asset',
      assetLabels(sql`${containsID('assetGroupIDs', assetGroupID)} AND deleted = 0`),
    );
  }

  getUngroupedAssets(): Promise<AssetLabel[]> {
    return this.db.getData2('Asset', assetLabels(isUngrouped));
  }

  async countUngroupedAssets(): Promise<number> {
    const statement = sql`SELECT COUNT(*) AS count FROM Asset WHERE ${isUngrouped}`;
    return (await this.db.getItemByQuery2<{ count: number }>('Asset', statement))?.count ?? 0;
  }

  /** An asset that a download has given groups meanwhile keeps those. */
  groupUngroupedAssets(assetIDs: readonly string[], assetGroupIDs: readonly string[]): Promise<void> {
    return this.inTransaction(async ({ Asset }) => {
      const statement = assetLabels(sql`${isUngrouped} AND assetID IN (${inList(assetIDs)})`);
      for (const { assetID } of await Asset.db.getData2<AssetLabel>('Asset', statement)) {
        await Asset.changeEntity(assetID, { assetGroupIDs: [...assetGroupIDs] });
      }
    });
  }

  getAssetGroupParents(assetGroupID: string): Promise<AssetGroupParents | null> {
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT AG.*, AG2.assetGroupID AS parent2ID, AG2.description AS parent2Description,
          AG3.assetGroupID AS parent3ID, AG3.description AS parent3Description,
          AG4.assetGroupID AS parent4ID, AG4.description AS parent4Description
        FROM AssetGroups AG
        LEFT JOIN AssetGroups AG2 ON AG2.assetGroupID = AG.parentID
        LEFT JOIN AssetGroups AG3 ON AG3.assetGroupID = AG2.parentID
        LEFT JOIN AssetGroups AG4 ON AG4.assetGroupID = AG3.parentID
        WHERE AG.assetGroupID = ${assetGroupID}`,
    );
  }
}
