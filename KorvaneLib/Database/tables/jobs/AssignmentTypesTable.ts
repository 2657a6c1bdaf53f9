/*
 * Declares the table of assignment types, whose rows can name the asset type, employee role and
 * bill-as type that go with each, and leaves all reading and writing to the base class.
 */
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';

export const assignmentTypeColumns = [
  new ColumnDefinition('assignmentTypeID', ColumnType.UNIQUEIDENTIFIER, false),
  new ColumnDefinition('name', ColumnType.TEXT, true),
  new ColumnDefinition('assetTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('employeeRoleID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('billAsTypeID', ColumnType.UNIQUEIDENTIFIER, true),
  new ColumnDefinition('updatedOn', ColumnType.DATETIME, true),
  new ColumnDefinition('createdOn', ColumnType.DATETIME, true),
  new ColumnDefinition('timeOffType', ColumnType.TEXT, true),
] as const;

export type AssignmentTypeRow = RowOf<typeof assignmentTypeColumns>;

export class AssignmentTypesTable extends Table<AssignmentTypeRow> {
  constructor() {
    // The two nulls stand where other tables name their create and update actions, so this table
    // has neither.
    super('AssignmentTypes', types.AssignmentTypes, assignmentTypeColumns, 'assignmentTypes', null, null);
  }
}
