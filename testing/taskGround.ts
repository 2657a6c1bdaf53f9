import { BoardStatuses } from '@/app/constants/seededIDs';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import { databaseService } from '@/platform/database';

/** A board with the columns "open", "done" and "billed", a work order "wo" on it, an asset "pump", and these tasks. */
export async function haveTasks(...tasks: Partial<TaskRow>[]): Promise<void> {
  const { COMPLETE, IN_PROGRESS } = BoardStatuses;
  await tables.Boards.saveEntityLocally({ boardID: 'board', name: 'Board', isWorkedDurationMinutes: false });
  await tables.BoardStatuses.saveEntitiesLocally(
    [IN_PROGRESS, COMPLETE].map((boardStatusID, order) => ({ boardStatusID, order })),
  );
  await tables.BoardColumns.saveEntitiesLocally(
    ['open', 'done', 'billed'].map((name, order) => ({
      boardColumnID: name,
      name,
      order,
      boardID: 'board',
      boardStatusID: order === 0 ? IN_PROGRESS : COMPLETE,
    })),
  );
  await tables.Asset.saveEntityLocally({
    assetID: 'pump',
    unitID: 'P-1',
    description: 'Pump',
    hours: '100',
    deleted: false,
  });
  await tables.WorkOrders.saveEntityLocally({
    workOrderID: 'wo',
    name: 'Service',
    boardID: 'board',
    closed: false,
    deleted: false,
  });
  const usual = { workOrderID: 'wo', boardID: 'board', boardColumnID: 'open', closed: false, deleted: false };
  await tables.Tasks.saveEntitiesLocally(
    tasks.map((task) => ({ ...usual, description: task.taskID, ...task })),
  );
}

/** The changes of stored rows that wait to be sent, each with the id of its row. */
export async function queuedChanges(): Promise<Record<string, unknown>[]> {
  const { patches } = await databaseService.getPostables();
  return patches.map(({ entityID, changes }) => ({
    id: entityID,
    ...JSON.parse(String(changes)).patch.changes,
  }));
}
