/*
 * Stores the components that a program prescribes, either within one of its sections or outside of
 * them. Each edit is passed on to ProgramDebtsTable as a debt to the assets that follow the
 * program. Screens read the rows of one section directly, while the components outside sections
 * come as views with the names of their application types.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { types } from '@/KorvaneLib/Database/types';
import { sql } from '@/platform/database/sql';
import {
  getProgramComponentsBaseQuery,
  isOutsideProgramSections,
  type ProgramComponentView,
} from './programComponentViewQuery';

export const programComponentColumns = [
  new ColumnDefinition('programComponentID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('applicationTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('programComponentGroupID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('programSectionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('applicationQuantity', ColumnType.INTEGER, true),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedByID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('createdFromID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type ProgramComponentRow = PatchableRowOf<typeof programComponentColumns>;

export class ProgramComponentsTable extends PatchableTable<ProgramComponentRow> {
  override readonly indexes = [['programID'], ['programSectionID']];
  /**
   * A component can have two parents, and both columns may be empty.
   */
  protected override readonly partOf = {
    programID: 'Programs',
    programSectionID: 'ProgramSections',
  } as const;

  constructor() {
    super(
      'ProgramComponents',
      types.ProgramComponents,
      programComponentColumns,
      'programComponents',
      'create-programcomponent',
      'update-programcomponent',
    );
  }

  protected override afterEdit(rows: readonly ProgramComponentRow[]): Promise<void> {
    // The rows carry their programID, so no lookup is needed as it is for the tasks. Ten edited
    // components of one program still mark it once, and a null matches no program.
    return this.tables.ProgramDebts.owe(inList(rows.map((row) => row.programID)));
  }

  /** The live ones. */
  getBySection(programSectionID: string): Promise<ProgramComponentRow[]> {
    // Returns plain rows in no promised order; a caller that shows them has to sort them.
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM ProgramComponents WHERE programSectionID = ${programSectionID} AND deleted = 0`,
    );
  }

  getProgramComponentViewsWithoutSectionsByProgram(programID: string): Promise<ProgramComponentView[]> {
    // The alias C and the sort names ATName and ATDescription come from
    // getProgramComponentsBaseQuery and must change together with it. NOCASE puts "belt" before
    // "Chain"; a plain comparison would put all capitals first. It folds ASCII letters only, so
    // "É" and "é" stay apart.
    const statement = getProgramComponentsBaseQuery(
      sql`C.programID = ${programID} AND ${isOutsideProgramSections}`,
      sql`ORDER BY ATName COLLATE NOCASE, ATDescription COLLATE NOCASE`,
    );
    return this.db.getData2(this.tableName, statement);
  }
}
