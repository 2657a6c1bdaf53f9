import { containsID, JSONQUERY, nameOf } from '@/KorvaneLib/Database/fragments';
import { raw, sql, type Sql } from '@/platform/database/sql';

const name = nameOf('E');
const person = JSONQUERY([
  { key: 'id', column: 'E.employeeID' },
  { key: 'name', column: name },
]);

/** The live tasks D of a work order with the employees who are responsible for them. */
const responsibleFor = (workOrderID: Sql) => sql`Tasks D
  JOIN Employee E ON ${containsID('D.directlyResponsibleIndividualIDs', raw('E.employeeID'))}
  WHERE D.workOrderID = ${workOrderID} AND D.deleted = 0`;

/**
 * JSON text of the people {id, name} behind the tasks of work order W. Without any it holds an empty record, which
 * tells the work order's cell that there is nobody to look for.
 */
export const peopleOfWorkOrder = sql`(
  SELECT '[' || IFNULL(GROUP_CONCAT(DISTINCT ${person}), '{"id":null,"name":null}') || ']'
  FROM ${responsibleFor(raw('W.workOrderID'))})`;

export interface ResponsiblePerson {
  employeeID: string;
  name: string;
}

export const getResponsiblePeopleQuery = (workOrderID: string): Sql => sql`
  SELECT DISTINCT E.employeeID, ${raw(name)} AS name FROM ${responsibleFor(sql`${workOrderID}`)}`;
