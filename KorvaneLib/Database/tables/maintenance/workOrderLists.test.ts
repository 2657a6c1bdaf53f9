/*
 * Fills one small maintenance database and checks which work orders the board, job, page and count
 * queries return from it. `beforeAll` writes the shared rows once, `addWorkOrder` completes each
 * row with defaults, and `list` turns changed filters into a query. The rows stay from test to
 * test, so a test that adds work either uses another board or marks the work order deleted
 * afterwards. The expected names rest on that: board `days` shows Late, Empty and Service under
 * the default filters.
 */
import dayjs from 'dayjs';

import { DueDateValue } from '@/app/constants/filterValues';
import { FrequencyIDs } from '@/app/constants/seededIDs';
import { getWorkOrderFiltersInitialState, type WorkOrderFilters } from '@/app/store/workOrderFiltersReducer';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';
import type { TaskRow } from './TasksTable';
import type { WorkOrderRow } from './WorkOrdersTable';

/**
 * A local calendar day relative to today, so the rows keep their meaning whenever the tests run:
 * `day(-3)` is overdue, `day(30)` lies beyond the seven-day window.
 */
const day = (offset: number) => dayjs().add(offset, 'day').format('YYYY-MM-DD');

/** Rows are named by their ids. */
async function addWorkOrder(
  workOrderID: string,
  values: Partial<WorkOrderRow>,
  ...tasks: (Partial<TaskRow> & { taskID: string })[]
) {
  // `values` comes last and beats the defaults, even with null: Undated has no due day instead of
  // today's.
  const row = { workOrderID, name: workOrderID, boardID: 'days', closed: 0, nextDue: day(0), ...values };
  await tables.WorkOrders.saveEntityLocally(row);
  await tables.Tasks.saveEntitiesLocally(tasks.map((task) => ({ workOrderID, deleted: 0, ...task })));
}

/**
 * The spread is shallow, so a changed `dueDate` replaces the whole seven-day window.
 */
const filters = (changes: Partial<WorkOrderFilters> = {}): WorkOrderFilters => ({
  ...getWorkOrderFiltersInitialState(),
  dueDate: { value: DueDateValue.SEVEN_DAYS, start: day(0), end: day(7) },
  ...changes,
});

const picked = (...ids: string[]) => ids.map((id) => ({ id }));
const names = (rows: readonly { name: string | null }[]) => rows.map((row) => row.name);

const list = (
  changes?: Partial<WorkOrderFilters>,
  boardID = 'days',
  frequencyID: string = FrequencyIDs.FrequencyDays,
) => tables.WorkOrders.getWorkOrderListFilter(boardID, null, frequencyID, filters(changes));

beforeAll(async () => {
  await databaseService.createDatabaseIfNotExists({ dbFileName: 'workOrderLists.db' });
  // Quotes, an accent, a percent sign and an underscore must survive JSON text and searches. Hours
  // are text, and the empty reading of `new` serves the board that goes by hours.
  await tables.Asset.saveEntitiesLocally([
    {
      assetID: 'pump',
      description: 'Pump "École" 100%',
      unitID: 'P-1',
      hours: '1060',
      regionID: 'north',
      assetGroupIDs: ['wet', 'old'],
      deleted: 0,
    },
    { assetID: 'truck', description: "Driver's truck", unitID: 'T_7', hours: '1200', deleted: 0 },
    { assetID: 'new', description: 'New one', unitID: 'N', hours: '', deleted: 0 },
  ]);
  // The pump is in two groups, so a join on this table could count its tasks twice.
  await tables.AssetGroupAssetTable.saveEntitiesLocally([
    { assetGroupAssetID: '1', assetGroupID: 'wet', assetID: 'pump' },
    { assetGroupAssetID: '2', assetGroupID: 'old', assetID: 'pump' },
  ]);
  await tables.Employee.saveEntitiesLocally([
    { employeeID: 'ann', firstName: 'Ann', lastName: "O'Neil" },
    { employeeID: 'jose', firstName: 'José', lastName: null },
  ]);
  // Two ids share a tag name but for its case. Picking `urgent` must find Late too, whose task has
  // the tag `another`, so the name decides and not the id.
  await tables.TaskTags.saveEntitiesLocally([
    { tagID: 'urgent', taskID: 'grease', tagName: 'Urgent' },
    { tagID: 'another', taskID: 'wash', tagName: 'urgent' },
  ]);

  // With the same due day, `sequenceNumber` decides: Empty with 1 comes before Service with 2,
  // though it is added later.
  const dueTomorrow = { nextDue: day(1) };
  // Two of the three tasks are live and one of those is completed. The work order is on the truck
  // but its live tasks are on the pump, which tells the two ways to an asset apart.
  await addWorkOrder(
    'Service',
    { ...dueTomorrow, displayID: 5003, assetID: 'truck', recommendedRoleID: 'welder', sequenceNumber: 2 },
    { taskID: 'grease', assetID: 'pump', assetSectionID: 'seal', directlyResponsibleIndividualIDs: ['ann'] },
    {
      taskID: 'oil',
      assetID: 'pump',
      completedOn: day(-1),
      estimatedTaskDurationMinutes: 30,
      taskSource: 'Form',
    },
    { taskID: 'gone', assetID: 'new', deleted: 1, directlyResponsibleIndividualIDs: ['jose'] },
  );
  await addWorkOrder('Empty', { ...dueTomorrow, sequenceNumber: 1, regionID: 'north' });
  await addWorkOrder('Late', { nextDue: day(-3) }, { taskID: 'wash', assetID: 'truck' });
  // Far, Closed and Undated each miss one condition of the default list: due within seven days,
  // open, and dated.
  await addWorkOrder('Far', { nextDue: day(30) }, { taskID: 'paint' });
  await addWorkOrder('Closed', { closed: 1 });
  await addWorkOrder('Undated', { nextDue: null });
  // Its last task was completed late in the evening, here; the server keeps other hours.
  const lateYesterday = dayjs().subtract(1, 'day').hour(23).minute(30).toISOString();
  // The later task decides the day of completion. Five hours behind UTC, 23:30 yesterday is stored
  // as 04:30 today, so comparing stored days without conversion would give the wrong day.
  await addWorkOrder(
    'Done',
    { completedOn: lateYesterday },
    { taskID: 'a', completedOn: dayjs(lateYesterday).subtract(9, 'day').toISOString() },
    { taskID: 'b', completedOn: lateYesterday, directlyResponsibleIndividualIDs: ['ann'] },
  );
});
afterAll(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'workOrderLists.db' });
});

// Each row holds the end of the title, the changed filters and the names in order. The truck finds
// Service by its own asset and Late by a task. Asset `new` is on a deleted task alone, so in the
// row with `seal` the section finds Service. No task has integration `x`, so source and
// integration are alternatives. A task without `taskSource` counts as made by a person, which lets
// `User` find Late and Service.
test.each<[string, Partial<WorkOrderFilters>, string[]]>([
  ['overdue work too, by time, sequence and name', {}, ['Late', 'Empty', 'Service']],
  ['nothing overdue', { showOverDue: false }, ['Empty', 'Service']],
  [
    'overdue work, but none that is due after a custom window',
    { dueDate: { value: DueDateValue.CUSTOM, start: day(1), end: day(2) } },
    ['Late', 'Empty', 'Service'],
  ],
  ['an asset: its own work, and its tasks without a section', { assets: ['truck'] }, ['Late', 'Service']],
  ['a section', { assetSections: ['seal'] }, ['Service']],
  ['an asset or a section', { assets: ['new'], assetSections: ['seal'] }, ['Service']],
  ['a group', { assetGroups: picked('old') }, ['Service']],
  ["a region of the work order or of a task's asset", { region: picked('north') }, ['Empty', 'Service']],
  ['a tag, whichever task it was picked from', { tags: picked('urgent') }, ['Late', 'Service']],
  ['a source or an integration', { source: picked('Form'), integrationType: picked('x') }, ['Service']],
  [
    'what people made, on a phone too, but nothing without tasks',
    { source: picked('User') },
    ['Late', 'Service'],
  ],
  ['a person, whatever the case of the id', { assignees: picked('ANN') }, ['Service']],
  ['nobody of a deleted task', { assignees: picked('jose') }, []],
  ['a role', { role: picked('welder', 'cook') }, ['Service']],
  [
    'what was completed since a local day',
    { completed: true, completedOnDate: { value: '', start: day(-1), end: '' } },
    ['Done'],
  ],
  [
    'nothing completed before it',
    { completed: true, completedOnDate: { value: '', start: day(0), end: '' } },
    [],
  ],
])('a board lists %s', async (_, changes, expected) => {
  expect(names(await list(changes))).toEqual(expected);
});

test('counts and texts of a listed work order tell only of the tasks that pass', async () => {
  const [, empty, service] = await list();
  // `completed` stays null while `grease` is open, although `oil` is done.
  expect(service).toMatchObject({ totalTasks: 2, completedTasks: 1, completed: null });
  // Both live tasks are on the pump, yet it appears once, and the asset of the deleted task is
  // absent.
  expect(service!.taskAssetData).toEqual([{ id: 'pump', name: 'Pump "École" 100%', unitID: 'P-1' }]);
  expect(service!.woAssetData).toMatchObject({ id: 'truck', hours: '1200' });
  expect(service).not.toHaveProperty('listCount');
  expect(JSON.parse(service!.dris)).toEqual([{ id: 'ann', name: "Ann O'Neil" }]);

  expect(empty).toMatchObject({ totalTasks: 0, completedTasks: 0, woAssetData: { id: null } });
  const nothing = { id: null, time: 0, isCompleted: null, completedByEmployeeID: 0 };
  // Without tasks the list holds one record of empty values, so a reader has to check for a null
  // `id` rather than for length.
  expect(JSON.parse(empty!.timeRemaining)).toEqual([nothing]);
  expect(empty!.taskAssetData).toEqual([{ id: null, name: null, unitID: null }]);

  // `oil` is on the pump too but has no section, so it drops out. `grease` counts once although
  // its asset matches both groups.
  const [ofSection] = await list({ assetSections: ['seal'], assetGroups: picked('wet', 'old') });
  expect(ofSection).toMatchObject({ totalTasks: 1, completedTasks: 0 });
});

test('filtered by its asset, a work order opens with the tasks that name none of their own', async () => {
  await addWorkOrder('Round', { assetID: 'pump' }, { taskID: 'added on a phone' }, { taskID: 'too' });
  // Neither task names an asset, so both pass through the work order's pump, directly or by its
  // group. The count in the list must equal the tasks shown on opening.
  for (const filter of [{ assets: ['pump'] }, { assetGroups: picked('wet') }]) {
    const listed = (await list(filter)).find(({ name }) => name === 'Round');
    expect(listed).toMatchObject({ totalTasks: 2 });
    expect(await tables.Tasks.getTaskViewsByWorkOrder('Round', filters(filter))).toHaveLength(2);
  }
  // Later tests expect exact lists and counts on board `days`, so Round has to leave it.
  await tables.WorkOrders.saveEntityLocally({ ...(await tables.WorkOrders.getEntity('Round')), deleted: 1 });
});

test('a page searches in the database and still counts all that pass', async () => {
  // The count goes last. It follows the filters but not the text or the limit: `SERV` returns one
  // row and still counts 3.
  const search = async (text: string, changes?: Partial<WorkOrderFilters>, limit?: number) => {
    const { workOrders, count } = await tables.WorkOrders.getWorkOrderListPage(
      'days',
      undefined,
      FrequencyIDs.FrequencyDays,
      filters(changes),
      { searchText: text, limit },
    );
    return [...names(workOrders), count];
  };
  expect(await search('  ')).toEqual(['Late', 'Empty', 'Service', 3]);
  expect(await search('', {}, 1)).toEqual(['Late', 3]);
  expect(await search('SERV')).toEqual(['Service', 3]);
  expect(await search('éCOLE" 100%')).toEqual(['Service', 3]);
  // The underscore is literal and matches the truck's unit `T_7`, which Late has by its task and
  // Service by itself.
  expect(await search('t_7')).toEqual(['Late', 'Service', 3]);
  // As its row shows them.
  expect(await search('#5003')).toEqual(['Service', 3]);
  expect(await search('p-1', { source: picked('Form') })).toEqual(['Service', 1]);
  // Wildcards and quotes are plain text. `%` finds the pump's description, while `late ` finds
  // nothing because its trailing space belongs to the text.
  for (const text of ['%', '_7 ', "' OR 1=1 --", '*', '[a-z]', 'late ']) {
    expect([text, ...(await search(text))]).toEqual(text === '%' ? [text, 'Service', 3] : [text, 3]);
  }
});

test("a job's work orders are listed however far off they are due", async () => {
  await addWorkOrder('Of job', { boardID: 'other', jobID: 'job', nextDue: null });
  const ofJob = await tables.WorkOrders.getWorkOrderListFilter(undefined, 'job', undefined, filters());
  expect(names(ofJob)).toEqual(['Of job']);
  // Without a board or a job the result is empty, not everything.
  expect(await tables.WorkOrders.getWorkOrderListFilter(null, null, null, filters())).toEqual([]);
});

test('boards that go by a reading compare it with what is due', async () => {
  // With 1100 hours due, the pump at 1060 has 40 left and the truck at 1200 is 100 over. An empty
  // reading counts as 0 and leaves 1100; without due hours the result is null.
  const due = { boardID: 'hours', nextDue: null, dueAt: 1100 };
  await addWorkOrder('In 40 hours', { ...due, assetID: 'pump' });
  await addWorkOrder('100 hours ago', { ...due, assetID: 'truck' });
  await addWorkOrder('Without hours', { ...due, assetID: 'new' });
  await addWorkOrder('Without due hours', { ...due, assetID: 'pump', dueAt: null });
  const shown = async (changes: Partial<WorkOrderFilters>) => {
    const hours = FrequencyIDs.FrequencyHours;
    const rows = await list(changes, 'hours', hours);
    const { count } = (await tables.WorkOrders.getWorkOrderCountByAllOpen(
      'hours',
      '',
      '',
      hours,
      filters(changes),
    ))!;
    // List and count are separate queries and must agree under each set of filters tried here.
    expect(count).toBe(rows.length);
    return rows.map((row) => [row.name, row.dueAtData]);
  };
  const [soon, late, unread, undue] = [
    ['In 40 hours', 40],
    ['100 hours ago', -100],
    ['Without hours', 1100],
    ['Without due hours', null],
  ];
  expect(await shown({})).toEqual([late, soon, undue, unread]);
  expect(await shown({ showOverDueHrs: false })).toEqual([soon, undue, unread]);
  expect(await shown({ showMissingHrsDue: false })).toEqual([late, soon]);
  // Without hours shows 1100, which is below 2000, but it stays out because its reading is
  // missing.
  expect(await shown({ dueHrs: { value: '', filterValue: 2000 }, showMissingHrsDue: false })).toHaveLength(2);
});

test('the counts of the maintenance home', async () => {
  const { WorkOrders } = tables;
  const dueBy = [day(7), FrequencyIDs.FrequencyDays, filters()] as const;
  // An empty first day sets no lower bound, so Late counts. From `day(0)` on it drops out and
  // leaves 2.
  expect(await WorkOrders.getWorkOrderCountByAllOpen('days', '', ...dueBy)).toEqual({ count: 3 });
  expect(await WorkOrders.getWorkOrderCountByAllOpen('days', day(0), ...dueBy)).toEqual({ count: 2 });
  // Ann also has a task of Done, but that one is completed, so Service alone counts.
  expect(await WorkOrders.getWorkOrderCountByEmployee('days', 'ann', '', ...dueBy)).toEqual({ count: 1 });
  expect(await WorkOrders.getWorkOrderCountByEmployeeRole('days', ['welder'], '', ...dueBy)).toEqual({
    count: 1,
  });
  // An empty list of roles matches nothing; it doesn't lift the filter.
  expect(await WorkOrders.getWorkOrderCountByEmployeeRole('days', [], '', ...dueBy)).toEqual({ count: 0 });
  expect(await WorkOrders.getWorkOrderCountbyCompleted('days', day(-1))).toEqual({ count: 1 });
  expect(await WorkOrders.getWorkOrderCountbyCompleted('days', day(0))).toEqual({ count: 0 });
});

test('open work of a board that the office has deleted is found on the others', async () => {
  await tables.Boards.saveEntityLocally({ boardID: 'gone', deleted: 1 });
  // Board `empty` has no work of its own, so the row it lists comes from the deleted board. `Done
  // there` has no tasks, so its own `completedOn` makes it finished and keeps it out.
  await addWorkOrder('Of a deleted board', { boardID: 'gone' });
  await addWorkOrder('Done there', { boardID: 'gone', completedOn: day(0) });
  expect(names(await list({}, 'empty'))).toEqual(['Of a deleted board']);
});
