/*
 * Checks that the number shown for a list of work orders equals the rows that list holds.
 * `haveWork` stores a work order with its tasks; `listsOf` then asks for both the counts and the
 * lists, compares them kind by kind, and returns the names found so that a test can state them.
 * Rows have to be stored before `listsOf` runs, since it reads the tables at once.
 */
import dayjs from 'dayjs';

import { DATE_FORMAT } from '@/app/constants/formats';
import { WOListType } from '@/app/constants/filterValues';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import type { CurrentUser } from '@/app/store/currentUser';
import { getWorkOrderFiltersInitialState } from '@/app/store/workOrderFiltersReducer';
import { tables } from '@/KorvaneLib/Database/registry';
import type { BoardRow } from '@/KorvaneLib/Database/tables/maintenance/BoardsTable';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { withDatabase } from '@/testing/withDatabase';
import { countWorkOrders, listFilters } from './workOrderCounts';

withDatabase();

const today = dayjs().format(DATE_FORMAT);
const now = dayjs().toISOString();
const { ALL, COMPLETED, ASSIGN_TO_ME, ASSIGN_TO_MY_ROLE } = WOListType;

/** The work orders that each list of the board's home holds. The counts over them must say as much. */
async function listsOf(frequencyID: string, employeeRoles: readonly string[]) {
  // Cast from the two fields that `countWorkOrders` takes from a board.
  const board = { boardID: 'board', frequencyID } as BoardRow;
  const user = { employeeID: 'ann', employeeRoles } as unknown as CurrentUser;
  const filters = getWorkOrderFiltersInitialState();
  const counts = await countWorkOrders(board, user, filters);
  const lists: Record<number, string> = {};
  for (const kind of [ALL, COMPLETED, ASSIGN_TO_ME, ASSIGN_TO_MY_ROLE]) {
    const rows = await tables.WorkOrders.getWorkOrderListFilter('board', null, frequencyID, {
      ...filters,
      ...listFilters(kind, user),
    });
    // The kind stands on both sides so that a failure tells which list disagrees with its count.
    expect([kind, counts[kind]]).toEqual([kind, rows.length]);
    // Names are joined in the order of the rows, so the expected texts depend on the sorting too.
    // An empty list gives an empty text.
    lists[kind] = rows.map(({ name }) => name).join();
  }
  return lists;
}

async function haveWork(name: string, workOrder: Partial<WorkOrderRow>, ...tasks: Partial<TaskRow>[]) {
  // The name doubles as the ID and so must be unique within a test. Fields given in `workOrder`
  // override these defaults of an open work order that is due today.
  const row = { workOrderID: name, name, boardID: 'board', closed: 0, nextDue: today };
  await tables.WorkOrders.saveData([{ ...row, ...workOrder }]);
  await tables.Tasks.saveData(
    tasks.map((task, index) => ({ taskID: `${name} ${index}`, workOrderID: name, ...task })),
  );
}

test('all work is in one list, whoever completed it or added to it, and each count says what its list holds', async () => {
  const done = { completedOn: now };
  const ofAnn = { directlyResponsibleIndividualIDs: ['ann'] };
  // One task is done and Ann's is still open, so the work order counts as open.
  await haveWork('begun', { recommendedRoleID: 'welder' }, done, ofAnn);
  await haveWork('done here', done, done, { ...ofAnn, ...done });
  // The work order itself has no completion date; its only task being done puts it among the
  // completed.
  await haveWork('done elsewhere', {}, done);
  // The reverse case: a completed work order returns to the open ones through a task that isn't
  // done.
  await haveWork('added to since', done, done, {});
  await haveWork('no longer of Ann', {}, {}, { ...ofAnn, deleted: 1 });
  await haveWork('without tasks', {});
  await haveWork('done without tasks', done);
  await haveWork('closed', { closed: 1 }, {});
  await haveWork('deleted by the office', { deleted: 1 }, ofAnn);
  await haveWork('deleted when it was done', { deleted: 1 }, done);

  expect(await listsOf(FrequencyIDs.FrequencyDays, ['welder'])).toEqual({
    [ALL]: 'added to since,begun,no longer of Ann,without tasks',
    [COMPLETED]: 'done elsewhere,done here,done without tasks',
    [ASSIGN_TO_ME]: 'begun',
    [ASSIGN_TO_MY_ROLE]: 'begun',
  });
  expect(await listsOf(FrequencyIDs.FrequencyDays, [])).toMatchObject({ [ASSIGN_TO_MY_ROLE]: '' });
});

test("a deleted asset's hours still tell what is due", async () => {
  // The meter stands at 1090 and the work is due at 1100, so 10 hours are left.
  await tables.Asset.saveData([{ assetID: 'sold', hours: '1090', deleted: 1 }]);
  await haveWork('soon', { assetID: 'sold', dueAt: 1100 }, {});
  expect(await listsOf(FrequencyIDs.FrequencyHours, [])).toMatchObject({ [ALL]: 'soon' });
});
