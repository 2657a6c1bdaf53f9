/*
 * Acts out what a person does with tasks and work orders: completing, moving, describing, adding,
 * deleting and writing messages. The deeds choose among two work orders and the first few tasks of
 * each, so that the same rows are hit again and again. The first half reads and opens what is
 * needed, and the function it returns does the writing. Values known beforehand are entered before
 * the save. Those that the called operations decide, such as the time of completion or the place
 * on the board, are read back from the database afterwards.
 */
import { EntityTypeID } from '@/app/constants/entityTypes';
import { writeMessage } from '@/app/hub/writing/writeMessage';
import { store } from '@/app/store/store';
import { completeSelectedTasks } from '@/app/tasks/completion/completeSelectedTasks';
import { readCompletionDraft } from '@/app/tasks/completion/completionDraft';
import { openTask, saveTask } from '@/app/tasks/editor/taskForm';
import {
  deleteTask,
  getUncompletedTasks,
  patchTaskStatusUpdate,
  type TaskToComplete,
} from '@/app/widgets/tasks/taskOperations';
import { tables } from '@/KorvaneLib/Database/registry';
import type { TaskRow } from '@/KorvaneLib/Database/tables/maintenance/TasksTable';
import type { TaskView } from '@/KorvaneLib/Database/tables/maintenance/taskView';
import type { WorkOrderRow } from '@/KorvaneLib/Database/tables/maintenance/WorkOrdersTable';
import { sql } from '@/platform/database/sql';
import type { Deeds, Hand } from './Deed';

/** All work on the same two work orders. */
const pickWorkOrder = async ({ dice }: Hand): Promise<WorkOrderRow | undefined> =>
  dice.pick(
    await tables.WorkOrders.db.getData2<WorkOrderRow>(
      'WorkOrders',
      sql`SELECT * FROM WorkOrders WHERE deleted = 0 AND boardID IS NOT NULL ORDER BY displayID LIMIT 2`,
    ),
  );

/**
 * Chooses among the first three tasks of the work order, thus among six at most. It also says
 * which task it is, so callers add only what they change.
 */
async function pickTask(hand: Hand): Promise<TaskView | undefined> {
  const workOrder = await pickWorkOrder(hand);
  const tasks = workOrder ? await tables.Tasks.getTaskViewsByWorkOrder(workOrder.workOrderID!) : [];
  const task = hand.dice.pick(tasks.slice(0, 3));
  if (task) hand.say(`${task.description} of ${workOrder!.displayID}`);
  return task;
}

/** The board is that of the work order, whatever board the person saw. */
async function enterPlace({ enter }: Hand, taskID: string): Promise<void> {
  // Reads the row as it is now, so it must be called after the write whose result it enters. The
  // row has to exist.
  const { boardID, boardColumnID } = (await tables.Tasks.getEntity(taskID))!;
  enter('Tasks', taskID, { boardID, boardColumnID });
}

/** A task after a long press, or all of a work order by its button. */
async function complete(hand: Hand, pick: (open: TaskToComplete[]) => TaskToComplete[]) {
  const workOrder = await pickWorkOrder(hand);
  const open = workOrder && (await getUncompletedTasks([{ workOrderID: workOrder.workOrderID! }], []));
  // Undefined here means that there was no work order. An empty list of open tasks passes this
  // check.
  if (!open) return undefined;
  const selectedTaskList = pick(open);
  const { userID, employeeID } = store.getState().currentUser;
  // From here on the tasks of the draft count, not the selection itself.
  const draft = await readCompletionDraft({ selectedTaskList }, userID!);
  hand.say(draft.tasks.map(({ description }) => description).join(', '));
  return async () => {
    // Read just before completing, because afterwards a task completed by somebody else could no
    // longer be told from one completed here. The filter below also drops tasks whose row is gone,
    // which is what allows the cast.
    const stored = await Promise.all(draft.tasks.map(({ taskID }) => tables.Tasks.getEntity(taskID)));
    await completeSelectedTasks(draft, { selectedTaskList }, employeeID);
    // What a colleague has completed meanwhile stays his.
    for (const { taskID } of stored.filter((task) => task && !task.completedOn) as TaskRow[]) {
      // Read again, since the copy in stored dates from before the completion and has neither
      // value yet.
      const { completedOn, completedByEmployeeID } = (await tables.Tasks.getEntity(taskID))!;
      hand.enter('Tasks', taskID!, { completedOn, completedByEmployeeID });
      await enterPlace(hand, taskID!);
    }
  };
}

export const tasks: Deeds = {
  'completes a task': (hand) => complete(hand, (open) => open.slice(0, 1)),

  'completes a work order': (hand) => complete(hand, (open) => open),

  'moves a task to another column': async (hand) => {
    const task = await pickTask(hand);
    // A task without a board gives an empty list, and so no column and no deed.
    const columns = task?.boardID ? await tables.BoardColumns.getBoardColumnsNotPending(task.boardID) : [];
    const column = hand.ownDice.pick(columns);
    if (!task || !column) return undefined;
    return async () => {
      // Has to be finished before enterPlace reads the row, or the old column would be entered.
      await patchTaskStatusUpdate(column, [task]);
      await enterPlace(hand, task.taskID!);
    };
  },

  'describes a task': async (hand) => {
    const task = await pickTask(hand);
    if (!task) return undefined;
    const opened = await openTask({ taskID: task.taskID! }, store.getState().currentUser.employeeID);
    // Replaces the number in brackets instead of adding another: "Check bolt 7 (12)" is cut to
    // "Check bolt 7" and becomes, say, "Check bolt 7 (85)". Everything from the first opening
    // bracket after a space is dropped.
    const description = `${opened.description.split(' (')[0]} (${hand.ownDice.below(100)})`;
    return () => {
      hand.enter('Tasks', task.taskID!, { description });
      return saveTask(opened, { ...opened, description });
    };
  },

  'fills in a custom field of a task': async (hand) => {
    const task = await pickTask(hand);
    if (!task) return undefined;
    const opened = await openTask({ taskID: task.taskID! }, store.getState().currentUser.employeeID);
    // Fills in the first field. The others are passed on behind it in their order, as the save
    // takes the whole list.
    const [field, ...others] = opened.customFields;
    if (!field) return undefined;
    const value = `${hand.ownDice.below(100)} Nm`;
    hand.say(`${field.name}, now ${value}`);
    // Copied on both levels, so that opened keeps the old value. saveTask is given the two states
    // side by side.
    const filled = { ...field, fieldValue: { ...field.fieldValue, value, edited: true } };
    return async () => {
      await saveTask(opened, { ...opened, customFields: [filled, ...others] });
      // The ID of the stored value is looked up once the save is done, so the entry comes last
      // here.
      const stored = await tables.FieldValues.getStoredValue(filled.fieldValue);
      hand.enter('FieldValues', stored!.fieldValueID!, { value });
    };
  },

  'adds a task': async (hand) => {
    const workOrder = await pickWorkOrder(hand);
    if (!workOrder) return undefined;
    const { workOrderID, boardID } = workOrder;
    const { employeeID } = store.getState().currentUser;
    const opened = await openTask({ workOrderID: workOrderID!, boardID }, employeeID);
    const description = `Check bolt ${hand.ownDice.below(100)}`;
    hand.say(description);
    return () => {
      // The opened form already has an ID for the new task, so its values can be entered before it
      // is saved.
      hand.enter('Tasks', opened.row.taskID!, { description });
      hand.enter('Tasks', opened.row.taskID!, { workOrderID });
      return saveTask(opened, { ...opened, description });
    };
  },

  'writes about a work order': async (hand) => {
    const workOrder = await pickWorkOrder(hand);
    if (!workOrder) return undefined;
    const { userID } = store.getState().currentUser;
    const about = { entityTypeID: EntityTypeID.WORK_ORDER, entityID: workOrder.workOrderID };
    const messageText = `Bolt ${hand.ownDice.below(100)} is loose`;
    return async () => {
      // The message gets its ID from this call, so it can't be entered earlier.
      const { messageID } = await writeMessage({ communicationHubEntity: about }, userID!, messageText);
      hand.enter('Message', messageID!, { messageText });
    };
  },

  'deletes a task': async (hand) => {
    // The roll comes first. When it fails, no task is read or mentioned.
    const task = hand.dice.oneIn(3) ? await pickTask(hand) : undefined;
    if (!task) return undefined;
    return () => {
      hand.enter('Tasks', task.taskID!, { deleted: true });
      return deleteTask(task);
    };
  },
};
