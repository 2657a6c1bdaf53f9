/*
 * Compares the app's page of work orders for one board, with its count, to a single statement
 * written for the same filter. That statement first collects the due orders once, as `due`, and
 * takes both the count and the sorted page from it. Only the orders of the page are then joined
 * with their tasks and assets and grouped back to one row each.
 */
import dayjs from 'dayjs';

import { DueDateValue } from '@/app/constants/filterValues';
import { DATE_FORMAT } from '@/app/constants/formats';
import { LIST_MAX_LIMIT } from '@/app/constants/limits';
import { FrequencyIDs, SEEDED_BOARD_ID_MAINTENANCE } from '@/app/constants/seededIDs';
import { getWorkOrderFiltersInitialState } from '@/app/store/workOrderFiltersReducer';
import { tables } from '@/KorvaneLib/Database/registry';
import { sql } from '@/platform/database/sql';
import { compare } from './compare';
import { closeLargeCompany, openLargeCompany } from './largeCompany';

const file = 'benchWorkOrderList.db';
beforeAll(() => openLargeCompany(file));
afterAll(() => closeLargeCompany(file));

const board = SEEDED_BOARD_ID_MAINTENANCE;
/**
 * The hand-written query uses `end` alone, since overdue orders belong to the result too. It
 * compares it as text with SQLite's date(), so DATE_FORMAT has to give year, month and day in that
 * order.
 */
const [start, end] = [dayjs(), dayjs().add(1, 'month')].map((day) => day.format(DATE_FORMAT)) as [
  string,
  string,
];
/**
 * All other filters keep their initial state; handWritten knows none but the due date, so another
 * filter set here would make the two sides answer different questions.
 */
const filter = {
  ...getWorkOrderFiltersInitialState(),
  dueDate: { value: DueDateValue.ONE_MONTH, start, end },
};

/** For this one filter: what is due within a month or overdue. */
const handWritten = sql`
  WITH due AS MATERIALIZED (
    SELECT rowid AS id, datetime(nextDue) AS time, sequenceNumber, name FROM WorkOrders W
    WHERE boardID = ${board} AND deleted = 0 AND closed = 0 AND closedDate IS NULL AND date(nextDue) <= ${end}
      AND (EXISTS (SELECT 1 FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0 AND completedOn IS NULL)
        OR NOT EXISTS (SELECT 1 FROM Tasks WHERE workOrderID = W.workOrderID AND deleted = 0))),
  page AS (SELECT * FROM due ORDER BY time, sequenceNumber, name LIMIT ${LIST_MAX_LIMIT})
  SELECT W.*, (SELECT COUNT(*) FROM due) AS listCount, NULL AS completed,
    COUNT(T.taskID) AS totalTasks, COUNT(T.completedOn) AS completedTasks,
    json_group_array(json_object('id', T.taskID, 'time', IFNULL(T.estimatedTaskDurationMinutes, 0),
      'isCompleted', T.completedOn, 'completedByEmployeeID', IFNULL(T.completedByEmployeeID, 0))) AS timeRemaining,
    json_group_array(DISTINCT json_object('id', A.assetID, 'name', A.description, 'unitID', A.unitID)) AS taskAssetData,
    json_object('id', O.assetID, 'name', O.description, 'unitID', O.unitID, 'hours', O.hours, 'mileage', O.mileage)
      AS woAssetData,
    (SELECT json_group_array(DISTINCT json_object('id', E.employeeID, 'name', E.firstName || ' ' || E.lastName))
      FROM Tasks D, json_each(D.directlyResponsibleIndividualIDs) P JOIN Employee E ON E.employeeID = P.value
      WHERE D.workOrderID = W.workOrderID) AS dris
  FROM page
  CROSS JOIN WorkOrders W ON W.rowid = page.id
  LEFT JOIN Tasks T ON T.workOrderID = W.workOrderID AND T.deleted = 0
  LEFT JOIN Asset A ON A.assetID = T.assetID
  LEFT JOIN Asset O ON O.assetID = W.assetID
  GROUP BY page.id
  ORDER BY page.time, page.sequenceNumber, page.name`;

test('the first work orders of a board, and how many there are', () =>
  compare('The first 100 of 20,000 work orders, and their count', {
    ours: () => tables.WorkOrders.getWorkOrderListPage(board, null, FrequencyIDs.FrequencyDays, filter),
    // The count stands in every row, so a board with nothing due gives no row and no count. COUNT
    // skips NULL: an order with three tasks, one of them completed, has totalTasks 3 and
    // completedTasks 1, and one without tasks has 0 and 0.
    bare: () => tables.WorkOrders.db.getData2('WorkOrders', handWritten),
    goal: 1.2,
  }));
