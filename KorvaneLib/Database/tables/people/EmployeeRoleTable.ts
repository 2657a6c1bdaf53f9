/*
 * Declares the columns of the EmployeeRole table, derives the row type from that same list and
 * hands the list to the Table base class. The list is the single source for both, so a column
 * added or changed there changes the type too.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const employeeRoleColumns = [
  new ColumnDefinition('employeeRoleID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, false),
  new ColumnDefinition('cost', ColumnType.REAL, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, false),
  new ColumnDefinition('deleted', ColumnType.BOOLEAN, false, 0),
] as const;

export type EmployeeRoleRow = RowOf<typeof employeeRoleColumns>;

export class EmployeeRoleTable extends Table<EmployeeRoleRow> {
  constructor() {
    super('EmployeeRole', types.EmployeeRole, employeeRoleColumns, 'employeeRoles', null, null);
  }
}
