/*
 * Tests deleting and moving tasks against a real set of tables. The deletions run in order on
 * shared rows, each changing what the next one finds; the move is checked both in the queue for
 * the server and in the task's local view.
 */
import { BoardStatuses } from '@/app/constants/seededIDs';
import { tables } from '@/KorvaneLib/Database/registry';
import { queuedChanges } from '@/testing/taskGround';
import { withDatabase } from '@/testing/withDatabase';
import { deleteTask, patchTaskStatusUpdate } from './taskOperations';

withDatabase();

test('deleting the last open task completes a work order, unless it has no other', async () => {
  // One work order keeps a completed task after its open ones are gone; the other loses its only
  // task.
  await tables.WorkOrders.saveData([{ workOrderID: 'worked' }, { workOrderID: 'emptied' }]);
  await tables.Tasks.saveData([
    { taskID: 'done', workOrderID: 'worked', completedOn: '2026-01-02T03:04:05+00:00' },
    { taskID: 'first', workOrderID: 'worked' },
    { taskID: 'last', workOrderID: 'worked' },
    { taskID: 'only', workOrderID: 'emptied' },
  ]);
  const completedOn = async (id: string) => (await tables.WorkOrders.getEntity(id))?.completedOn;

  await deleteTask({ taskID: 'first' });
  // The task `last` is still open, so the work order must not be completed yet.
  expect(await completedOn('worked')).toBeNull();
  await deleteTask({ taskID: 'last' });
  expect(await completedOn('worked')).toEqual(expect.any(String));
  await deleteTask({ taskID: 'only' });
  // No task is left here, and an empty work order doesn't count as finished work.
  expect(await completedOn('emptied')).toBeNull();
});

test('a task of a work order that was moved to another board goes there with its new column', async () => {
  // The two columns differ only in their IDs and boards, so one can stand in for the other.
  await tables.BoardColumns.saveData([
    { boardColumnID: 'old doing', boardID: 'old', name: 'Doing', boardStatusID: BoardStatuses.IN_PROGRESS },
    { boardColumnID: 'doing', boardID: 'new', name: 'Doing', boardStatusID: BoardStatuses.IN_PROGRESS },
  ]);
  await tables.BoardStatuses.saveData([{ boardStatusID: BoardStatuses.IN_PROGRESS, name: 'In progress' }]);
  await tables.WorkOrders.saveData([{ workOrderID: 'moved', boardID: 'new' }]);
  // Still names the old board although its work order is on the new one: the work order's board
  // has to win.
  await tables.Tasks.saveData([{ taskID: 'task', workOrderID: 'moved', boardID: 'old' }]);

  // A column of the former board was offered when the person chose it.
  await patchTaskStatusUpdate({ boardColumnID: 'old doing' }, [{ taskID: 'task' }]);
  expect(await queuedChanges()).toEqual([{ id: 'task', boardID: 'new', boardColumnID: 'doing' }]);
  expect(await tables.Tasks.getKnownTaskView('task')).toMatchObject({ status: 'Doing' });
});
