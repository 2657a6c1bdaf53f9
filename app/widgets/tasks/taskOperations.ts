import { showAutoDismissAlert } from '@/app/constants/alerts';
import { BoardStatuses } from '@/app/constants/seededIDs';
import { textsOf, translator } from '@/app/strings/translator';
import { inTransaction, type Tables, tables } from '@/KorvaneLib/Database/registry';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import { serverTime } from '@/KorvaneLib/Database/serverTime';

/** A task with the column that it goes to when it is completed and no other was chosen. */
export type TaskToComplete = TaskView & { taskBoardColumnID?: string | null };

const text = textsOf('scenes.reliability.workorderslist');

export const tellNothingSelected = (): void =>
  showAutoDismissAlert(
    translator('utils.alerts.title.nodataselected'),
    translator('utils.alerts.messages.selectdatatoproceedmsg'),
  );

export const tellNoTasks = (reason: 'notasksmsg' | 'nouncompletedtasksmsg' = 'notasksmsg'): void =>
  showAutoDismissAlert(text('unabletocompletetitle'), text(reason));

export const tellAlreadyComplete = (): void =>
  showAutoDismissAlert(
    translator('scenes.reliability.tasklist.unabletochangealerttitle'),
    translator('scenes.reliability.tasklist.samecompletestatusmsg'),
  );

export async function getBoardCompleteStatusColumnID(boardID: string): Promise<string | null> {
  const columns = await tables.BoardColumns.getBoardColumnsNotPending(boardID);
  return columns.find(({ boardStatusID }) => boardStatusID === BoardStatuses.COMPLETE)?.boardColumnID ?? null;
}

/** Those that nobody has deleted since they were picked. Without any the save is refused. */
export async function openTasks<Task extends Pick<TaskView, 'taskID'>>(
  tasks: readonly Task[],
  { Tasks }: Tables,
): Promise<Task[]> {
  const reasons = await Promise.all(tasks.map(({ taskID }) => Tasks.whyClosed(taskID)));
  if (reasons[0] && reasons.every(Boolean)) throw reasons[0];
  return tasks.filter((_, index) => !reasons[index]);
}

/** Moves tasks to a column, and so to its board. It neither completes nor reopens them. */
export function patchTaskStatusUpdate(
  { boardColumnID }: { boardColumnID: string | null },
  tasks: readonly Pick<TaskView, 'taskID'>[],
): Promise<void> {
  const updatedOn = serverTime();
  return inTransaction(async (within) => {
    const { Tasks } = within;
    for (const { taskID } of await openTasks(tasks, within)) {
      const stored = await Tasks.getEntity(taskID);
      const place = await Tasks.placeInColumn(stored?.workOrderID, boardColumnID);
      await Tasks.changeEntity(taskID!, { ...place, updatedOn });
    }
  });
}

/** A work order that is left with completed tasks only is complete. */
export function deleteTask({ taskID }: Pick<TaskView, 'taskID'>): Promise<void> {
  return inTransaction(async ({ Tasks, WorkOrders }) => {
    const { workOrderID, completedOn } = await Tasks.changeEntity(taskID!, { deleted: true });
    if (!workOrderID || completedOn) return;
    if (await WorkOrders.hasTasks(workOrderID)) await WorkOrders.completeWorkOrderIfNeeded(workOrderID);
  });
}

/** A task's work order, or its board if it belongs to none. */
const placeOf = ({ workOrderID, boardID }: TaskView) => workOrderID || boardID;

async function completeColumnOf({ workOrderID, boardID }: TaskView): Promise<string | null> {
  if (!workOrderID) return boardID && getBoardCompleteStatusColumnID(boardID);
  return (await tables.Boards.getCompletedBoardColumnByWorkOrder(workOrderID))?.boardColumnID ?? null;
}

/**
 * The open tasks of these work orders and among these tasks, each once and with the complete column of its work order's
 * board, or else of its own. Null when there are none: the person has been told why.
 */
export async function getUncompletedTasks(
  workOrders: readonly { workOrderID: string }[],
  tasks: readonly TaskView[],
): Promise<TaskToComplete[] | null> {
  if (workOrders.length + tasks.length === 0) {
    tellNothingSelected();
    return null;
  }
  const ofWorkOrders = await Promise.all(
    workOrders.map(({ workOrderID }) => tables.Tasks.getTaskViewsByWorkOrder(workOrderID)),
  );
  const gathered = new Map<string | null, TaskView>();
  for (const task of [...ofWorkOrders.flat(), ...tasks])
    if (!gathered.has(task.taskID)) gathered.set(task.taskID, task);

  const columns = new Map<string | null, string | null>();
  for (const task of gathered.values()) {
    if (!columns.has(placeOf(task))) columns.set(placeOf(task), await completeColumnOf(task));
  }
  const candidates = [...gathered.values()]
    .map((task) => ({ ...task, taskBoardColumnID: columns.get(placeOf(task)) }))
    .filter(({ taskBoardColumnID }) => taskBoardColumnID);
  const open = candidates.filter(({ completedOn }) => !completedOn);
  if (open.length > 0) return open;
  tellNoTasks(candidates.length === 0 ? 'notasksmsg' : 'nouncompletedtasksmsg');
  return null;
}
