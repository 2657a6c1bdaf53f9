/*
 * Describes the Employee table and the queries that read employees from it: the active ones, the
 * one behind a user, those responsible for a task, and a list with certification counts. The
 * column list shapes the row type and is passed to the base class. The queries go through the
 * shared db object under this table's name and give back plain rows. Because the signed-in user's
 * details are joined with an employee, a completed save here also sets off a refresh of the User
 * table.
 */
import type { ListPage } from '@/KorvaneLib/Database/containsText';
import { EntityTypeID } from '@/app/constants/entityTypes';
import { ColumnDefinition, ColumnType, type RowOf } from '@/KorvaneLib/Database/columns';
import { Filter } from '@/KorvaneLib/Database/Filter';
import { containsID } from '@/KorvaneLib/Database/fragments';
import { Table } from '@/KorvaneLib/Database/Table';
import { types } from '@/KorvaneLib/Database/types';
import { raw, sql } from '@/platform/database/sql';
import {
  getEmployeeCertificationSummariesQuery,
  type EmployeeCertificationFilter,
  type EmployeeCertificationSummary,
} from './employeeCertificationQuery';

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

  /** The details of the signed-in user hold fields of the employee. */
  override handleModelObjectSaveComplete(): Promise<void> {
    // The promise is returned so that a caller who awaits it finds the store renewed. The test
    // reads currentUser straight after awaiting this method.
    return this.tables.User.refresh('edit');
  }

  override offeredRows(): Filter {
    return new Filter('active', 1);
  }

  /**
   * A row whose active is 0 or NULL is left out. NOCASE puts "adam" before "Bea", where SQLite's
   * default byte order would put capitals first.
   */
  getActiveEmployees(): Promise<EmployeeRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT * FROM Employee WHERE active = 1 ORDER BY firstName COLLATE NOCASE`,
    );
  }

  /**
   * The inner join gives null both for an unknown user and for a user without a matching employee.
   * A different case in userID still matches.
   */
  getEmployeeByUserID(userID: string): Promise<EmployeeRow | null> {
    return this.db.getItemByQuery2(
      this.tableName,
      sql`SELECT E.* FROM User U JOIN Employee E ON E.employeeID = U.employeeID
        WHERE U.userID = ${userID} COLLATE NOCASE`,
    );
  }

  /**
   * raw puts the column name E.employeeID into the SQL instead of binding it as a value, so each
   * employee is tested against the task's list of IDs. An unknown task gives an empty array.
   */
  getEmployeesDirectlyResponsibleByTask(taskID: string): Promise<EmployeeRow[]> {
    return this.db.getData2(
      this.tableName,
      sql`SELECT E.* FROM Tasks T
        JOIN Employee E
          ON ${containsID('T.directlyResponsibleIndividualIDs', raw('E.employeeID'))}
        WHERE T.taskID = ${taskID}`,
    );
  }

  getEmployeeCertificationSummaries(
    filter: EmployeeCertificationFilter,
    page?: ListPage,
  ): Promise<EmployeeCertificationSummary[]> {
    // Without a page the query gets no search text and no limit, so it returns each employee that
    // passes the filter.
    return this.db.getData2(this.tableName, getEmployeeCertificationSummariesQuery(filter, page));
  }
}
