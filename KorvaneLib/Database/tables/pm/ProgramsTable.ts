/*
 * Stores programs and ties assets to them. Linking writes a ProgramAssets row, copies the
 * program's parts into the asset's chart and notes in ProgramDebts which version the asset was
 * given. This runs within inWholeCharts, and the steps must use the tables that its callback
 * receives. Bringing every follower in line takes another path: a debt is recorded first and then
 * paid.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { newCopyID } from '@/KorvaneLib/Database/newCopyID';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import type { Tables } from '@/KorvaneLib/Database/registry';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import { applyProgramAsset } from './applyProgramAsset';
import { changeProgramAsset } from './changeProgramAsset';
import { inWholeCharts } from './inWholeCharts';
import type { ProgramAssetRow } from './ProgramAssetsTable';
import { readProgramParts, type ProgramParts, versionOf } from './programParts';
import {
  getProgramAssetViewsQuery,
  getProgramViewsByAssetQuery,
  type ProgramAssetView,
  type ProgramView,
} from './programQueries';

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

/**
 * Runs inside a callback of inWholeCharts. It doesn't look for an earlier link between the two, so
 * a caller that must not add a second one has to check first, as followProgram does.
 */
async function link(tables: Tables, programID: string, assetID: string, userID: string): Promise<void> {
  // Both ends are checked before the first write, so that a refusal leaves neither a link nor
  // copies behind.
  await tables.Programs.refuseIfClosed(programID);
  await tables.Asset.refuseIfClosed(assetID);
  // The new record is spread first, so that the values below it replace its defaults.
  const record = {
    ...(await tables.ProgramAssets.getNewRecord()),
    programAssetID: await newCopyID(tables.ProgramAssets, programID, assetID),
    programID,
    assetID,
    updateFromProgram: 1,
    createdByID: userID,
    updatedByID: userID,
  };
  await tables.ProgramAssets.saveNewEntities([record]);
  // The parts are read once and serve both steps below. The version noted is therefore that of the
  // parts which were applied.
  const parts = await readProgramParts(tables, programID);
  await applyProgramAsset(tables, parts, assetID, userID);
  await tables.ProgramDebts.noteGiven(programID, assetID, versionOf(parts));
}

/**
 * Gives a row or null, and is used for its truth value only. Detached components count as well as
 * following ones, since updateFromProgram isn't looked at. One hit is enough, hence LIMIT 1.
 */
const hasComponentsOf = ({ Components }: Tables, programID: string, assetID: string): Promise<unknown> =>
  Components.db.getItemByQuery2(
    'Components',
    sql`SELECT 1 FROM Components C JOIN ProgramComponents P ON P.programComponentID = C.programComponentID
      WHERE C.assetID = ${assetID} AND C.deleted = 0 AND P.programID = ${programID} LIMIT 1`,
  );

/**
 * Narrows programID to a string, so that users of stored programs needn't check it for null.
 */
export type StoredProgram = ProgramRow & { programID: string };

export class ProgramsTable extends PatchableTable<ProgramRow> {
  constructor() {
    super('Programs', types.Programs, programColumns, 'programs', 'create-program', 'update-program');
  }

  /**
   * NOCASE puts 'apple' before 'Banana', but folds ASCII letters only. Programs without a name
   * come first, as SQLite sorts null before text.
   */
  getLivePrograms(): Promise<StoredProgram[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM Programs WHERE deleted = 0 ORDER BY name COLLATE NOCASE`,
    );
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
    return inWholeCharts((tables) => link(tables, programID, assetID, userID));
  }

  /** As `linkAsset`, but an asset that was detached takes up its old link, and one that follows is left alone. */
  followProgram(programID: string, assetID: string, userID: string): Promise<void> {
    return inWholeCharts(async (tables) => {
      // There can be several live links. With flags 0 and 1 the asset follows already and nothing
      // happens; with 0 and 0 it is taken up again, and changeProgramAsset sets just the first
      // link to following.
      const links = await tables.ProgramAssets.db.getData2<Pick<ProgramAssetRow, 'updateFromProgram'>>(
        'ProgramAssets',
        sql`SELECT updateFromProgram FROM ProgramAssets
          WHERE programID = ${programID} AND assetID = ${assetID} AND deleted = 0`,
      );
      if (links.length === 0) await link(tables, programID, assetID, userID);
      else if (!links.some(({ updateFromProgram }) => updateFromProgram)) {
        // This switches existing rows back to following but makes none, so an asset without
        // components of the program needs the application below.
        await changeProgramAsset(tables, programID, assetID, 'following');
        // Its people may have deleted by hand what they had kept of the program.
        if (!(await hasComponentsOf(tables, programID, assetID)))
          await applyProgramAsset(tables, await readProgramParts(tables, programID), assetID, userID);
      }
    });
  }

  /**
   * Brings all assets that follow the program in line with it, whether or not it has changed. An asset that fails
   * doesn't keep it from the others. Changes of its parts reach them by themselves.
   */
  async applyProgramToLinkedAssets(programID: string, userID: string): Promise<void> {
    // The debt is stored in a transaction of its own before paid is called for the program. As owe
    // takes its programs as SQL, the single ID is wrapped in a fragment, where the section table
    // passes a list.
    await this.inTransaction(({ ProgramDebts }) => ProgramDebts.owe(sql`${programID}`, userID));
    await this.tables.ProgramDebts.paid(programID);
  }
}
