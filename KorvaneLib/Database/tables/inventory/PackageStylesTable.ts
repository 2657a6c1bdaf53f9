/*
 * Declares the table of package styles from one column list: the row type is derived from it and
 * the constructor hands the same list to PatchableTable, so a change to a column reaches both.
 */
import { ColumnDefinition, ColumnType, type PatchableRowOf } from '@/KorvaneLib/Database/columns';
import { PatchableTable } from '@/KorvaneLib/Database/PatchableTable';
import { types } from '@/KorvaneLib/Database/types';

export const packageStyleColumns = [
  new ColumnDefinition('packageStyleID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('description', ColumnType.TEXT, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type PackageStyleRow = PatchableRowOf<typeof packageStyleColumns>;

export class PackageStylesTable extends PatchableTable<PackageStyleRow> {
  constructor() {
    super(
      'PackageStyles',
      types.PackageStyles,
      packageStyleColumns,
      'packageStyles',
      'create-packagestyle',
      null,
    );
  }
}
