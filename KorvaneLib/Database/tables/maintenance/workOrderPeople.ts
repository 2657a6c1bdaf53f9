import { JSONQUERY, storedList, nameOf } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';

const name = nameOf('E');
const person = JSONQUERY([
  { key: 'id', column: 'E.employeeID' },
  { key: 'name', column: name },
]);

/** The tasks D with the employees who are responsible for them. */
const responsible = sql`Tasks D
  JOIN Employee E ON E.employeeID COLLATE NOCASE IN (${storedList('D.directlyResponsibleIndividualIDs')})`;

/**
 * JSON text of the people {id, name} behind the tasks of work order W. Without any it holds an empty record, which
 * tells the work order's cell that there is nobody to look for.
 */
export const peopleOfWorkOrder = (condition: Sql): Sql => sql`(
  SELECT '[' || IFNULL(GROUP_CONCAT(DISTINCT ${person}), '{"id":null,"name":null}') || ']'
  FROM ${responsible} WHERE D.workOrderID = W.workOrderID AND ${condition})`;

export interface ResponsiblePerson {
  employeeID: string;
  name: string;
}

export const getResponsiblePeopleQuery = (workOrderID: string): Sql => sql`
  SELECT DISTINCT E.employeeID, ${raw(name)} AS name FROM ${responsible} WHERE D.workOrderID = ${workOrderID}`;
