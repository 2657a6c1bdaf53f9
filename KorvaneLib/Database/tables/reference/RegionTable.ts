/*
 * Declares the regions as a plain table, with the row type derived from the same column list that
 * the constructor hands on.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

/**
 * Only regionID is declared as an identifier here; logoID and addressID are TEXT, so whatever goes
 * by the column type takes them for ordinary text. Note that useCompanyInfo carries a 1 where the
 * other flags carry a 0.
 */
export const regionColumns = [
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('logoID', ColumnType.TEXT, false),
  new ColumnDefinition('addressID', ColumnType.TEXT, false),
  new ColumnDefinition('useCompanyInfo', ColumnType.BOOLEAN, false, 1),
  new ColumnDefinition('phone', ColumnType.TEXT, false),
  new ColumnDefinition('fax', ColumnType.TEXT, false),
  new ColumnDefinition('website', ColumnType.TEXT, false),
  new ColumnDefinition('email', ColumnType.TEXT, false),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('autoAssignCrew', ColumnType.BOOLEAN, true, 0),
] as const;

export type RegionRow = RowOf<typeof regionColumns>;

export class RegionTable extends Table<RegionRow> {
  constructor() {
    // There is a name for creating but null in the place of the one for updating.
    super('Region', types.Region, regionColumns, 'regions', 'create-region', null, EntityTypeID.REGIONS);
  }
}
