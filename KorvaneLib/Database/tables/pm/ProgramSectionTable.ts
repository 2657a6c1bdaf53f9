/*
 * Keeps the sections of programs, which belong to a program through programID. An edit of sections
 * doesn't touch any asset here: it records the programs concerned as owed in ProgramDebts. The
 * views of a program's sections come from a query built in another module.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { inList } from '@/KorvaneLib/Database/fragments';
import { types } from '@/KorvaneLib/Database/types';
import { getProgramSectionViewsQuery, type ProgramSectionView } from './programComponentViewQuery';

/**
 * The number is text, so '1.5' can be stored here, while the section made from it in an asset gets
 * null for it.
 */
export const programSectionColumns = [
  new ColumnDefinition('programSectionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('number', ColumnType.TEXT, true),
  new ColumnDefinition('programID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('programComponentGroupID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
] as const;

export type ProgramSectionRow = PatchableRowOf<typeof programSectionColumns>;

export class ProgramSectionTable extends PatchableTable<ProgramSectionRow> {
  override readonly indexes = [['programID']];
  protected override readonly partOf = { programID: 'Programs' } as const;
  protected override readonly isOutlived = true;

  constructor() {
    super(
      'ProgramSections',
      types.ProgramSections,
      programSectionColumns,
      'programSections',
      'create-programsection',
      'update-programsection',
    );
  }

  protected override afterEdit(rows: readonly ProgramSectionRow[]): Promise<void> {
    // Debts are kept for programs, not for sections, so the edited rows are reduced to their
    // programIDs. Two sections of the same program put its ID into the list twice.
    return this.tables.ProgramDebts.owe(inList(rows.map((row) => row.programID)));
  }

  getProgramSectionComponentViewsByProgram(programID: string): Promise<ProgramSectionView[]> {
    return this.db.getData2(this.tableName, getProgramSectionViewsQuery(programID));
  }
}
