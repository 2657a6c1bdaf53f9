/*
 * Checks what saving tasks leaves to be sent to the server, and which tasks a work order's new due
 * date reaches. Tests write through `Tasks` and then read the waiting posts and patches from the
 * database service. Each test has its own database, so nothing waits from an earlier one.
 */
import dayjs from 'dayjs';

import { tables } from '@/KorvaneLib/Database/registry';
import { databaseService } from '@/platform/database';

const { Tasks } = tables;

beforeEach(() => databaseService.createDatabaseIfNotExists({ dbFileName: 'tasks.db' }));
afterEach(async () => {
  await databaseService.closeDatabaseConnection({});
  await databaseService.deleteDatabase({ dbFileName: 'tasks.db' });
});

/**
 * Flattens each waiting patch to its entity ID and changed fields. Reading doesn't use patches up,
 * so a later call returns the earlier ones again.
 */
async function changes() {
  const { patches } = await databaseService.getPostables();
  return patches.map((patch) => ({ id: patch.entityID, ...JSON.parse(String(patch.changes)).patch.changes }));
}

test('tasks send what the server may have, and lists only when they changed', async () => {
  const made = await Tasks.getNewRecord('me');
  expect(made).toMatchObject({
    dueOn: dayjs().format('YYYY-MM-DD'),
    createdByID: 'me',
    fileIDs: [],
    noteIDs: null,
  });
  await Tasks.saveEntity({ ...made, taskStatusID: 'x', directlyResponsibleIndividualIDs: ['ann'] });
  const { posts } = await databaseService.getPostables();
  const [sent] = JSON.parse(String(posts[0]!.postBody)).tasks;
  expect(sent).toMatchObject({ taskID: made.taskID, directlyResponsibleIndividualIDs: ['ann'] });
  expect(sent).not.toHaveProperty('taskStatusID');

  const stored = (await Tasks.getEntity(made.taskID))!;
  // An empty list and null stay distinct in storage.
  expect(stored).toMatchObject({ directlyResponsibleIndividualIDs: ['ann'], fileIDs: [], taskTagIDs: null });
  await Tasks.saveEntity({ ...stored, instructions: 'Mind the gap' });
  await Tasks.changeEntity(made.taskID!, { fileIDs: ['f'] });
  await Tasks.changeEntity(made.taskID!, { description: stored.description });
  const id = made.taskID;
  // Three writes leave two patches. The first names no field, neither `instructions` nor the lists
  // that were saved back unchanged, and writing the same description again adds no patch.
  expect(await changes()).toEqual([{ id }, { id, fileIDs: ['f'] }]);
});

test('the due date of a work order is passed on to its tasks, but not to closed ones', async () => {
  const task = { workOrderID: 'w', closed: 0, dueOn: 'old' };
  await Tasks.saveEntitiesLocally([
    { taskID: 'open', ...task },
    { taskID: 'done', ...task, completedOn: '2026-01-01' },
    { taskID: 'closed', ...task, closed: 1 },
    { taskID: 'other', ...task, workOrderID: 'x' },
  ]);
  await Tasks.updateIncompleteTaskDueDatesByWorkOrder('w', '2026-02-01');
  expect(await changes()).toEqual([{ id: 'open', dueOn: '2026-02-01' }]);
  await Tasks.updateAllTaskDueDatesByWorkOrder('w', '2026-02-02');
  // The first patch is still waiting from the update above, so it is skipped. This update reaches
  // completed tasks too, but not closed ones.
  expect((await changes()).slice(1)).toEqual([
    { id: 'open', dueOn: '2026-02-02' },
    { id: 'done', dueOn: '2026-02-02' },
  ]);
});
