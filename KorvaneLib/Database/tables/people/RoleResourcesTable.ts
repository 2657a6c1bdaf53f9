/*
 * Declares the RoleResources table, whose rows pair a role with a resource and carry four flags:
 * read, create, update and delete. Each flag has 0 as its default. The row type is derived from
 * the column list, and the class adds no queries to those of the Table base class.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const roleResourceColumns = [
  new ColumnDefinition('roleResourceMobileID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('roleID', ColumnType.TEXT, false),
  new ColumnDefinition('resourceID', ColumnType.DATETIME, false),
  new ColumnDefinition('read', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('create', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('update', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('delete', ColumnType.BOOLEAN, false, 0),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
] as const;

export type RoleResourceRow = RowOf<typeof roleResourceColumns>;

export class RoleResourcesTable extends Table<RoleResourceRow> {
  constructor() {
    super('RoleResources', types.RoleResources, roleResourceColumns, 'roleResources', null, null);
  }
}
