import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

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
