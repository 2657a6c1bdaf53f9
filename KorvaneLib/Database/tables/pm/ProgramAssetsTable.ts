/*
 * Records which assets are linked to which programs and whether they still follow them. A link is
 * live while deleted is 0, and it is followed while updateFromProgram is 1; ProgramDebtsTable
 * picks the assets that are owed a change by the same two flags. Unlinking, relinking and deleting
 * share one path, which hands the wanted state to changeProgramAsset inside inWholeCharts. The
 * table also keeps planning fields of the office out of what is sent for a new link.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import type { AnyRow } from '@/KorvaneLib/Database/conversions';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { changeProgramAsset, type Following } from './changeProgramAsset';
import { inWholeCharts } from './inWholeCharts';

export const programAssetColumns = [
  new ColumnDefinition('programAssetID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('assetID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updateFromProgram', ColumnType.BOOLEAN, true),
  new ColumnDefinition('desiredStartDate', ColumnType.TEXT, true),
  new ColumnDefinition('startMileage', ColumnType.INTEGER, true),
  new ColumnDefinition('startHours', ColumnType.INTEGER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
] as const;

export type ProgramAssetRow = PatchableRowOf<typeof programAssetColumns>;

export class ProgramAssetsTable extends PatchableTable<ProgramAssetRow> {
  /**
   * Links are looked up from both sides: the assets of a program, and the programs of an asset.
   */
  override readonly indexes = [['programID'], ['assetID']];
  protected override readonly partOf = { programID: 'Programs', assetID: 'Asset' } as const;
  /**
   * A program has many assets and an asset may have several programs, so only the pair names a
   * link.
   */
  override readonly copyOf = ['programID', 'assetID'] as const;

  constructor() {
    super(
      'ProgramAssets',
      types.ProgramAssets,
      programAssetColumns,
      'programAssets',
      'create-programasset',
      'update-programasset',
    );
  }

  override async describe({ programID, assetID }: ProgramAssetRow): Promise<string> {
    const { Asset, Programs } = this.tables;
    // An asset that can't be found is replaced by an empty object, because getDisplayName needs
    // something to read from. The name of the program is simply left out if it is missing.
    const asset = Asset.getDisplayName((await Asset.getEntity(assetID)) ?? {});
    return [(await Programs.getEntity(programID))?.name, asset].filter(Boolean).join(' – ');
  }

  /** The office plans the start; a link made here says nothing of it. */
  override modifyPostContent(row: AnyRow): AnyRow {
    // The base class builds the content first, and the three keys are then taken out of the
    // result. Setting them to null instead would send a value, whereas a missing key says nothing.
    const content = super.modifyPostContent(row);
    delete content.desiredStartDate;
    delete content.startMileage;
    delete content.startHours;
    return content;
  }

  /** The asset keeps what the program gave to it, and follows the program no longer. */
  unlinkFromProgram(programID: string, assetID: string): Promise<void> {
    return this.changeFollowing(programID, assetID, 'detached');
  }

  /** The asset follows again. Changes made meanwhile reach it when the program is applied next. */
  relinkToProgram(programID: string, assetID: string): Promise<void> {
    return this.changeFollowing(programID, assetID, 'following');
  }

  /** The asset loses what the program gave to it, except what was detached before. */
  deleteFromProgram(programID: string, assetID: string): Promise<void> {
    return this.changeFollowing(programID, assetID, 'deleted');
  }

  /** One row: how many live assets follow the program. */
  getProgramAssetCountByProgram(programID: string): Promise<{ count: number }[]> {
    // DISTINCT counts an asset once even if two live links join it to the program. A null in
    // updateFromProgram doesn't count as following. With no match the result is still one row,
    // with count 0.
    return this.db.getData2(
      this.tableName,
      sql`SELECT COUNT(DISTINCT A.assetID) AS count FROM ProgramAssets PA
        JOIN Asset A ON A.assetID = PA.assetID AND A.deleted = 0
        WHERE PA.programID = ${programID} AND PA.deleted = 0 AND PA.updateFromProgram = 1`,
    );
  }

  /**
   * The change must work with the tables that inWholeCharts passes in and not with this.tables, so
   * that it stays within what that function sets up around it.
   */
  private changeFollowing(programID: string, assetID: string, state: Following): Promise<void> {
    return inWholeCharts((tables) => changeProgramAsset(tables, programID, assetID, state));
  }
}
