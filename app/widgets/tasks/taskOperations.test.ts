import { tables } from '@/KorvaneLib/Database/registry';
import { withDatabase } from '@/testing/withDatabase';
import { deleteTask } from './taskOperations';

withDatabase();

test('deleting the last open task completes a work order, unless it has no other', async () => {
  await tables.WorkOrders.saveData([{ workOrderID: 'worked' }, { workOrderID: 'emptied' }]);
  await tables.Tasks.saveData([
    { taskID: 'done', workOrderID: 'worked', completedOn: '2026-01-02T03:04:05+00:00' },
    { taskID: 'first', workOrderID: 'worked' },
    { taskID: 'last', workOrderID: 'worked' },
    { taskID: 'only', workOrderID: 'emptied' },
  ]);
  const completedOn = async (id: string) => (await tables.WorkOrders.getEntity(id))?.completedOn;

  await deleteTask({ taskID: 'first' });
  expect(await completedOn('worked')).toBeNull();
  await deleteTask({ taskID: 'last' });
  expect(await completedOn('worked')).toEqual(expect.any(String));
  await deleteTask({ taskID: 'only' });
  expect(await completedOn('emptied')).toBeNull();
});
