import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';
import { applyProgramAsset } from './applyProgramAsset';
import { readProgramParts, type ProgramParts } from './programParts';
import {
  getProgramAssetViewsQuery,
  getProgramViewsByAssetQuery,
  type ProgramAssetView,
  type ProgramView,
} from './programQueries';
import { applyOnce, inProgramQueue } from './programQueue';

export const programColumns = [
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('make', ColumnType.TEXT, true),
  new ColumnDefinition('model', ColumnType.TEXT, true),
  new ColumnDefinition('type', ColumnType.TEXT, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
] as const;

export type ProgramRow = PatchableRowOf<typeof programColumns>;

export class ProgramsTable extends PatchableTable<ProgramRow> {
  constructor() {
    super('Programs', types.Programs, programColumns, 'programs', 'create-program', 'update-program');
  }

  getProgramSectionAndComponentList(programID: string): Promise<ProgramParts> {
    return readProgramParts(this.tables, programID);
  }

  /** The live assets that follow the program. */
  getProgramAssetViews(programID: string): Promise<ProgramAssetView[]> {
    return this.db.getData2(this.tableName, getProgramAssetViewsQuery(programID));
  }

  getProgramViewsByAsset(assetID: string): Promise<ProgramView[]> {
    return this.db.getData2(this.tableName, getProgramViewsByAssetQuery(assetID));
  }

  /** Lets the asset follow the program, and gives it the program's sections, components and tasks. */
  linkAsset(programID: string, assetID: string, userID: string): Promise<void> {
    return inProgramQueue(programID, () =>
      this.inTransaction(async (tables) => {
        const link = await tables.ProgramAssets.getNewRecord();
        const users = { createdByID: userID, updatedByID: userID };
        await tables.ProgramAssets.saveEntity({
          ...link,
          programID,
          assetID,
          updateFromProgram: 1,
          ...users,
        });
        const parts = await tables.Programs.getProgramSectionAndComponentList(programID);
        await applyProgramAsset(tables, parts, assetID, userID);
      }),
    );
  }

  /**
   * Brings all assets that follow the program in line with it. To be called after every change of its parts; ends
   * when the change has reached them. An asset that fails doesn't keep it from the others.
   */
  applyProgramToLinkedAssets(programID: string, userID: string): Promise<void> {
    return applyOnce(programID, userID, async () => {
      const parts = await this.getProgramSectionAndComponentList(programID);
      const views = await this.getProgramAssetViews(programID);
      const failures: unknown[] = [];
      for (const assetID of new Set(views.map((view) => view.assetID!))) {
        await this.inTransaction((tables) => applyProgramAsset(tables, parts, assetID, userID)).catch(
          (failure) => failures.push(failure),
        );
      }
      if (failures.length > 0) throw failures[0];
    });
  }
}
