import { EntityTypeID } from '../../../../app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type RowOf } from '../../columns';
import { Table } from '../../Table';
import { types } from '../../types';

export const employeeColumns = [
  new ColumnDefinition('employeeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('firstName', ColumnType.TEXT, false),
  new ColumnDefinition('lastName', ColumnType.TEXT, false),
  new ColumnDefinition('active', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('employeeRoles', ColumnType.ARRAY, true),
  new ColumnDefinition('assignmentTimers', ColumnType.BOOLEAN, true, 0),
  new ColumnDefinition('nickName', ColumnType.TEXT, true),
  new ColumnDefinition('regionID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('hourlyWage', ColumnType.TEXT, true),
  new ColumnDefinition('phone', ColumnType.TEXT, true),
  new ColumnDefinition('email', ColumnType.TEXT, true),
] as const;

export type EmployeeRow = RowOf<typeof employeeColumns>;

export class EmployeeTable extends Table<EmployeeRow> {
  constructor() {
    super('Employee', types.Employee, employeeColumns, 'employees', null, null, EntityTypeID.EMPLOYEES);
  }
}
