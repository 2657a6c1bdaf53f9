/*
 * Checks how work orders are saved, completed, listed and offered, each test on a fresh database.
 * What the form saves or changes enters a queue of posts and patches, which `queue` reads back,
 * while local saves and completion leave no patch there. The later tests fill the tables locally
 * and compare what the asset list, the last viewed work order, the pickers and the parts queries
 * make of the same kinds of rows.
 */
import dayjs from 'dayjs';

import { DueDateValue } from '@/app/constants/filterValues';
import type { AssetWorkOrderFilters } from '@/app/store/assetWorkOrderFiltersReducer';
import { store } from '@/app/store/store';
import { translator } from '@/app/strings/translator';
import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { WorkOrders, Tasks } = tables;
const day = (offset: number) => dayjs().add(offset, 'day').format('YYYY-MM-DD');
const names = (rows: readonly { name?: unknown }[]) => rows.map((row) => row.name);

// A new database for each test lets ids such as `w` and `1` recur and starts the queue empty.
beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'workOrders.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'workOrders.db' });
});

/**
 * Bodies are stored as JSON text. A post wraps its work order in a list, of which the first is
 * taken; a patch keeps the changed fields under `patch.changes`.
 */
async function queue() {
  const { posts, patches } = await databaseService.getPostables();
  return {
    created: posts.map((post) => JSON.parse(String(post.postBody)).workOrders[0]),
    changed: patches.map((patch) => JSON.parse(String(patch.changes)).patch.changes),
  };
}

test('a work order made in the form goes out without what concerns this device alone', async () => {
  const format = translator('global.datetime.workorderduedate');
  // The form hands over the due day in the translated format, and saving has to turn it back into
  // an ISO day.
  const dueDate = dayjs('2026-03-09').format(format);
  const details = { name: 'Check "A" & B', board: { id: 'board' }, asset: {}, priority: 'None', dueDate };
  const made = await WorkOrders.saveWODetailsToDatabase(details);
  await WorkOrders.saveWODetailsToDatabase({ ...details, priority: 2, dueDate: '' });
  const { created } = await queue();
  // `None`, an asset without an id and an empty due date each become null, so the form's
  // placeholders don't enter the queue.
  expect(created).toMatchObject([
    {
      name: 'Check "A" & B',
      boardID: 'board',
      assetID: null,
      priority: null,
      nextDue: '2026-03-09',
      closed: false,
    },
    { priority: 2, nextDue: null },
  ]);
  expect(created[0]).not.toHaveProperty('lastViewedTime');

  const stored = (await WorkOrders.getEntity(made.workOrderID))!;
  expect(Number(stored.lastViewedTime)).toBeGreaterThan(0);
  // Three fields differ from the stored row, but the patch carries `notes` alone: `displayID` and
  // `lastViewedTime` are held back.
  await WorkOrders.saveEntity({ ...stored, displayID: 7, notes: 'n', lastViewedTime: null });
  expect((await queue()).changed).toEqual([{ notes: 'n' }]);
});

test('a work order is completed with its last live task, on this device alone', async () => {
  await WorkOrders.saveEntityLocally({ workOrderID: 'w', name: 'w', closed: 0 });
  const open = { taskID: 'open', workOrderID: 'w', deleted: 0 };
  // The deleted task is unfinished too but must not hold the work order open; the first attempt
  // fails because of `open`.
  await Tasks.saveEntitiesLocally([open, { taskID: 'gone', workOrderID: 'w', deleted: 1 }]);
  expect(await WorkOrders.completeWorkOrderIfNeeded('w')).toBe(false);
  expect((await WorkOrders.getEntity('w'))!.completedOn).toBeNull();

  await Tasks.saveEntityLocally({ ...open, completedOn: day(0) });
  expect(await WorkOrders.completeWorkOrderIfNeeded('w')).toBe(true);
  expect((await WorkOrders.getEntity('w'))!.completedOn).toMatch(
    /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d[+-]\d\d:\d\d$/,
  );
  expect((await queue()).changed).toEqual([]);
  // Completing an unknown id must not create a row for it.
  await WorkOrders.completeWorkOrderIfNeeded('unknown');
  expect(await WorkOrders.getEntity('unknown')).toBeNull();
});

test("an asset's work orders: its own and those with a live task on it, the unfinished first", async () => {
  const open = { closed: 0, nextDue: day(0) };
  await tables.Boards.saveEntityLocally({ boardID: 'b', frequencyID: 'days' });
  await tables.Asset.saveEntityLocally({ assetID: 'pump', description: 'Pump', hours: '12.5', mileage: '' });
  // `closed` has its flag at 0, so `closedDate` alone has to keep it out. `task` and `gone` have
  // no asset of their own and can reach the pump through a task only.
  await WorkOrders.saveEntitiesLocally([
    { workOrderID: 'own', name: 'Own', assetID: 'pump', boardID: 'b', regionID: 'south', ...open },
    { workOrderID: 'task', name: 'By task', ...open, nextDue: day(-1) },
    { workOrderID: 'done', name: 'Done', assetID: 'pump', ...open },
    { workOrderID: 'gone', name: 'By deleted task', ...open },
    { workOrderID: 'closed', name: 'Closed', assetID: 'pump', ...open, closedDate: day(0) },
  ]);
  await Tasks.saveEntitiesLocally([
    {
      taskID: '1',
      workOrderID: 'task',
      assetID: 'pump',
      regionID: 'north',
      deleted: 0,
      estimatedTaskDurationMinutes: 90,
    },
    { taskID: '2', workOrderID: 'task', assetID: 'x', completedOn: day(0), deleted: 0, taskSource: 'User' },
    { taskID: '3', workOrderID: 'done', completedOn: day(0), deleted: 0 },
    { taskID: '4', workOrderID: 'gone', assetID: 'pump', deleted: 1 },
    { taskID: '5', workOrderID: 'own', deleted: 1, directlyResponsibleIndividualIDs: ['ann'] },
  ]);
  await tables.TaskTags.saveEntitiesLocally([{ tagID: 'urgent', taskID: '1', tagName: 'Urgent' }]);

  const [byTask, own, done] = await WorkOrders.getWorkOrdersByAsset('pump');
  // Done is due on the same day as Own but comes last because its one task is finished.
  expect(names([byTask!, own!, done!])).toEqual(['By task', 'Own', 'Done']);
  // The counts include task 2, which is on another asset. `taskRegionIDs` is plain text in
  // brackets, not JSON.
  expect(byTask).toMatchObject({
    totalTasks: 2,
    completedTasks: 1,
    completed: null,
    taskRegionIDs: '[north]',
  });
  expect(own).toMatchObject({ totalTasks: 0, timeRemaining: null, taskRegionIDs: null, frequencyID: 'days' });
  // Readings are stored as text and come back as numbers: `12.5` is converted, and an empty
  // mileage becomes null rather than 0.
  expect(own!.woAssetData).toEqual({ id: 'pump', name: 'Pump', unitID: '', hours: 12.5, mileage: null });
  expect(byTask!.woAssetData.id).toBe('');

  const initial = store.getState().assetWorkOrderFiltersReducer;
  const shown = async (changes: Partial<AssetWorkOrderFilters>) =>
    names(await WorkOrders.getWorkOrdersByAsset('pump', { ...initial, ...changes }));
  expect(await shown({})).toEqual(['By task', 'Own', 'Done']);
  // By task was due yesterday and Done is finished, so each switch removes one of the three.
  expect(await shown({ showOverDue: false, showComplete: false })).toEqual(['Own']);
  expect(
    await shown({ dueDate: { value: DueDateValue.CUSTOM, start: day(1), end: day(2) }, showOverDue: false }),
  ).toEqual([]);
  expect(await shown({ region: [{ id: 'north' }] })).toEqual(['By task']);
  // The tag is on task 1 and the source on task 2, so different tasks of one work order may meet
  // different filters.
  expect(await shown({ tags: [{ id: 'urgent' }], source: [{ id: 'User' }] })).toEqual(['By task']);
  // The task that names Ann is deleted and still counts here, unlike in the board lists.
  expect(await shown({ assignees: [{ id: 'ann' }] })).toEqual(['Own']);
});

test('the last viewed work order tells its live tasks, its people and its asset, be it closed or not', async () => {
  // The asset has no row, yet the work order must be found: the query joins assets from the left
  // and fills in an empty id.
  await WorkOrders.saveEntityLocally({ workOrderID: 'w', name: 'w', closed: 1, assetID: 'unknown' });
  expect(await WorkOrders.getLastViewedWorkOrder('w')).toMatchObject({
    totalTasks: 0,
    completed: null,
    woAssetData: { id: '', hours: null },
    dris: '[{"id":null,"name":null}]',
  });
  await tables.Employee.saveEntitiesLocally([{ employeeID: 'ann', firstName: 'Ann', lastName: 'Lee "X"' }]);
  await Tasks.saveEntitiesLocally([
    {
      taskID: '1',
      workOrderID: 'w',
      deleted: 0,
      completedOn: day(-1),
      directlyResponsibleIndividualIDs: ['ann'],
    },
    {
      taskID: '2',
      workOrderID: 'w',
      deleted: 0,
      completedOn: day(0),
      directlyResponsibleIndividualIDs: ['ann', 'x'],
    },
  ]);
  const viewed = (await WorkOrders.getLastViewedWorkOrder('w'))!;
  expect(viewed).toMatchObject({ totalTasks: 2, completedTasks: 2, completed: day(0) });
  const people = await WorkOrders.getDirectlyResponsibleIndividualsByWorkOrder('w');
  // `x` has no employee row and drops out of the join, and Ann is named once for two tasks. `dris`
  // is built on the same join, so both must agree.
  expect(people).toEqual([{ employeeID: 'ann', name: 'Ann Lee "X"' }]);
  expect(JSON.parse(viewed.dris)).toEqual([{ id: 'ann', name: 'Ann Lee "X"' }]);
  expect(await WorkOrders.getLastViewedWorkOrder('unknown')).toBeNull();
});

test('pickers offer open work orders by due day, parts go to those with work, and come back from all', async () => {
  await WorkOrders.saveEntitiesLocally([
    { workOrderID: 'b', name: 'belt', displayID: 12, closed: 0, nextDue: day(0) },
    { workOrderID: 'a', name: 'Axle 50%', externalID: 'X-9', closed: 0, nextDue: day(0) },
    { workOrderID: 'c', name: 'Closed', closed: 1, nextDue: day(0) },
  ]);
  await Tasks.saveEntitiesLocally([
    { taskID: '1', workOrderID: 'a', description: 'Say "hi"', deleted: 0, completedOn: day(0) },
    { taskID: '2', workOrderID: 'b', deleted: 0 },
    { taskID: '3', workOrderID: 'c', deleted: 1, completedOn: day(-90) },
  ]);
  const parts = { billed: 0, checkedIn: 0, productID: 'bolt', updatedOn: 'x' };
  // Taken less consumed leaves 1, 0 and 3 bolts, so tasks 1 and 3 still hold parts and task 2
  // doesn't.
  await tables.AssociatedProducts.saveEntitiesLocally([
    { associatedProductID: '1', associationID: '1', taken: 3, consumed: 2, ...parts },
    { associatedProductID: '2', associationID: '2', taken: 3, consumed: 3, ...parts },
    { associatedProductID: '3', associationID: '3', taken: 3, consumed: 0, ...parts },
  ]);

  // `c` is selected but closed, so it isn't offered, while the lookup by ids further down still
  // finds it.
  const offered = await WorkOrders.getSelectionListItems({ selectedIDs: ['b', 'c'] });
  expect(offered.map((row) => WorkOrders.getSelectionListItemTitle(row))).toEqual([
    '#12 belt',
    '#X-9 Axle 50%',
  ]);
  expect(offered.map((row) => WorkOrders.getSelectionListItemSubTitle(row))).toEqual([
    'Due Today',
    `Completed ${day(0)}`,
  ]);
  // Number and name are searched as one text, the way the title shows them: `12 BEL` spans both.
  expect(names(await WorkOrders.getSelectionListItems({ searchString: '12 BEL' }))).toEqual(['belt']);
  expect(names(await WorkOrders.getSelectionListItems({ searchString: 'x-9' }))).toEqual(['Axle 50%']);
  expect(names(await WorkOrders.getSelectionListItemsByIDs(['c']))).toEqual(['Closed']);

  // The one task of Axle is completed and Closed is closed, which leaves belt as the place for new
  // parts.
  expect(names(await WorkOrders.getWorkOrdersForInventoryCheckout())).toEqual(['belt']);
  expect(names(await WorkOrders.getWorkOrdersForInventoryCheckout({ searchText: '13' }))).toEqual([]);
  const holding = await WorkOrders.getWorkOrdersForInventoryCheckin();
  expect(names(holding)).toEqual(['Axle 50%', 'Closed']);
  // The part's `updatedOn` is `x`; null shows that the work order's column of the same name wins.
  expect(holding[0]).toMatchObject({ workOrderID: 'a', updatedOn: null });
  expect(JSON.parse(`[${holding[0]!.tasks}]`)).toEqual([{ taskID: '1', description: 'Say "hi"' }]);
  // Those that hold the part first; then, as everywhere, in the order of the work order.
  const counted = async (productID?: string) =>
    (await Tasks.getTaskViewsForInventoryCheckIn(['1', '2', '3'], productID)).map(({ taskID }) => taskID);
  expect(await counted()).toEqual(['1', '3', '2']);
  // No task holds a `nut`, so none moves ahead of the others.
  expect(await counted('nut')).toEqual(['1', '2', '3']);
  // What was used lately can still come back, if somebody looks for it.
  await Tasks.saveEntityLocally({ taskID: '2', workOrderID: 'b', deleted: 0, completedOn: day(-2) });
  // The bolts of task 2 are used up, so without a search its work order stays out, however lately
  // it was finished.
  expect(names(await WorkOrders.getWorkOrdersForInventoryCheckin())).toEqual(['Axle 50%', 'Closed']);
  const sought = async (searchText: string) =>
    names(await WorkOrders.getWorkOrdersForInventoryCheckin(null, { searchText }));
  expect(await sought('12')).toEqual(['belt']);
  // By name belt would stand between the other two, which are due the same day. Holding parts
  // ranks before that and puts it last.
  expect(await sought('l')).toEqual(['Axle 50%', 'Closed', 'belt']);
  expect(await WorkOrders.getWorkOrdersForInventoryCheckin('nut')).toEqual([]);
});
