/*
 * Describes the sections of an asset and how they are read and copied. Views come from a shared
 * query that carries the components of a section along in one field. Duplicating takes such a
 * view, clones the section and then its components under the new section's id, and leaves saving
 * to the caller.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { parseList, type AnyRow } from '@/KorvaneLib/Database/conversions';
import type { Entity, WholeRow } from '@/KorvaneLib/Database/DeclaredTable';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql, type Sql } from '@/platform/database/sql';
import type { ComponentCopy } from './ComponentsTable';
import {
  getAssetSectionViewsQuery,
  type AssetSectionView,
  type SectionComponent,
} from './componentViewQuery';

export const assetSectionColumns = [
  new ColumnDefinition('assetSectionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('number', ColumnType.INTEGER, true),
  new ColumnDefinition('fileID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('programSectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('componentCount', ColumnType.INTEGER, false, 0),
] as const;

export type AssetSectionRow = PatchableRowOf<typeof assetSectionColumns>;

/**
 * The optional list holds component copies already tied to the new section. It is no column of the
 * table, so whoever saves the copy has to deal with it separately.
 */
export type AssetSectionCopy = WholeRow<AssetSectionRow> & { sectionComponents?: ComponentCopy[] };

/** For pickers: the live sections of an asset. */
export function getPMSectionListQuery(assetID: string): Sql {
  return sql`SELECT ASec.* FROM AssetSections ASec WHERE ASec.assetID = ${assetID} AND ASec.deleted = 0`;
}

export class AssetSectionsTable extends PatchableTable<AssetSectionRow> {
  override readonly indexes = [['assetID']];
  protected override readonly partOf = { assetID: 'Asset' } as const;
  protected override readonly isOutlived = true;
  override readonly copyOf = ['programSectionID', 'assetID'] as const;

  constructor() {
    super(
      'AssetSections',
      types.AssetSections,
      assetSectionColumns,
      'assetSections',
      'create-assetsection',
      'update-assetsection',
    );
  }

  override augmenterFunction(row: Entity<AssetSectionRow>, batchTime: number): AnyRow {
    // Set after the base method's fields, so it wins over them: a row without a count gets 0, and
    // a count of 3 stays 3.
    return { ...super.augmenterFunction(row, batchTime), componentCount: row.componentCount ?? 0 };
  }

  getAssetSectionComponentViewsByAsset(assetID: string): Promise<AssetSectionView[]> {
    return this.db.getData2(this.tableName, getAssetSectionViewsQuery(assetID));
  }

  /** An unsaved copy of a section with everything in it; `sectionComponents` is there when the section had any. */
  async duplicateAssetSection(section: AssetSectionView): Promise<AssetSectionCopy> {
    // The section is cloned first because the component copies need its new id. The spread hands
    // over a shallow copy rather than the caller's own object.
    const copy: AssetSectionCopy = await this.cloneEntity({ ...section });
    const components = parseList(section.sectionComponents) as SectionComponent[] | null;
    // Null means there was no list to copy, and the result then has no sectionComponents key.
    if (!components) return copy;
    const sectionComponents = await this.tables.Components.duplicateComponents(
      components,
      copy.assetSectionID,
    );
    return { ...copy, sectionComponents };
  }
}
