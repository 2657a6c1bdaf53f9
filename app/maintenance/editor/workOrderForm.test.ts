/*
 * Opens and saves work orders on real tables and judges each save by what queuedChanges returns.
 * Every test starts from the rows that beforeEach stores: the work order 'wo' with an open, a
 * completed and a deleted task. An opened form serves twice in a save, as the baseline and, spread
 * with one field replaced, as the edited form.
 */
import { tables } from '@/KorvaneLib/Database/registry';
import { haveTasks, queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { openWorkOrder, saveWorkOrder, TaskDueDateUpdate } from './workOrderForm';

withDatabase();

beforeEach(async () => {
  await haveTasks(
    { taskID: 'open' },
    { taskID: 'done', completedOn: '2026-03-01T10:00:00Z' },
    { taskID: 'deleted', deleted: true },
  );
  // These values are awkward on purpose: 22:00 at -05:00 is already 2026-03-11 in UTC, the region
  // has no row, and priority 0 opens as null. Rows saved locally don't show up among the queued
  // changes.
  const stored = await tables.WorkOrders.getEntity('wo');
  await tables.WorkOrders.saveEntityLocally({
    ...stored,
    nextDue: '2026-03-10T22:00:00-05:00',
    regionID: 'not here',
    priority: 0,
  });
});

// Only the name may be queued. Priority is null in both forms, the region keeps its id with an
// empty name, and an untouched day keeps the stored time.
test('renaming keeps the due time, and a reference whose row is not on the device', async () => {
  const opened = await openWorkOrder('wo');
  expect(opened).toMatchObject({ dueDate: '2026-03-10', board: { name: 'Board' } });
  await saveWorkOrder(opened, { ...opened, name: 'Repair' }, TaskDueDateUpdate.DO_NOT_EDIT);
  expect(await queuedChanges()).toEqual([{ id: 'wo', name: 'Repair' }]);
});

test.each([
  [TaskDueDateUpdate.DO_NOT_EDIT, ['wo']],
  [TaskDueDateUpdate.UPDATE_INCOMPLETE, ['open', 'wo']],
  [TaskDueDateUpdate.UPDATE_ALL, ['done', 'open', 'wo']],
])('with answer %d a new due day reaches %j', async (answer, ids) => {
  const opened = await openWorkOrder('wo');
  await saveWorkOrder(opened, { ...opened, dueDate: '2026-04-01' }, answer);
  // A work order has its day in nextDue and a task in dueOn, so one comparison covers both.
  const moved = (await queuedChanges()).filter(({ nextDue, dueOn }) => (nextDue ?? dueOn) === '2026-04-01');
  expect(moved.map(({ id }) => id).sort()).toEqual(ids);
});

test('open tasks follow their work order to the right machine and back, but for those with a place of their own', async () => {
  const on = { assetID: 'wrong' };
  await haveTasks(
    { ...on, taskID: 'open', assetSectionID: 'cab' },
    { ...on, taskID: 'done', completedOn: '2026-03-01T10:00:00Z' },
    { ...on, taskID: 'of a component', componentID: 'pump' },
    { taskID: 'there before', assetID: 'right' },
  );
  const stored = await tables.WorkOrders.getEntity('wo');
  await tables.WorkOrders.saveEntityLocally({ ...stored, ...on });
  for (const id of ['right', 'wrong']) {
    // Opened anew in each round, so the second save compares with the asset that the first one
    // stored.
    const opened = await openWorkOrder('wo');
    await saveWorkOrder(opened, { ...opened, asset: { id, name: '' } }, TaskDueDateUpdate.DO_NOT_EDIT);
  }
  expect(await queuedChanges()).toEqual([
    { id: 'wo', assetID: 'right' },
    { id: 'open', assetID: 'right', assetSectionID: null },
    { id: 'wo', assetID: 'wrong' },
    { id: 'open', assetID: 'wrong', assetSectionID: 'cab' },
  ]);
});

test('a new work order never goes where no list shows it', async () => {
  await tables.Boards.saveData([
    { boardID: 'gone', name: 'Gone', deleted: 1 },
    { boardID: 'paint', name: 'A paint shop', deleted: 0 },
  ]);
  const boardFor = async (boardID?: string) => (await openWorkOrder(null, { boardID })).board;
  // A deleted board, an unknown id and no id at all end on the same board.
  for (const unusable of ['gone', 'of another company', undefined])
    expect(await boardFor(unusable)).toMatchObject({ name: 'A paint shop' });
  expect(await boardFor('paint')).toMatchObject({ id: 'paint' });
});
